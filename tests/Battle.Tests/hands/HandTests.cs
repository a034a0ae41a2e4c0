namespace Battle.Tests;

public sealed class HandTests
{
    /// <param name="moves">A digit plays the card of that slot, "t1" turns slot 1, "xC" sets card C aside.</param>
    [Theory]
    [InlineData("ABCDEFGH", "", "ABCD E FGH -", 5)]
    [InlineData("ABCDEFGH", "1", "AECD F GHB -", 2)]
    [InlineData("ABCDEFGH", "4", "ABCD E FGH -", 5)]
    // Set aside it is paid at once, and free when it is played.
    [InlineData("ABCDEFGH", "xC", "ABED F GH C", 2)]
    [InlineData("ABCDEFGH", "xC 5", "ABED F GHC -", 2)]
    // There is one place for a card set aside, and only for one of the hand.
    [InlineData("ABCDEFGH", "xC xA", "ABED F GH C", 2)]
    [InlineData("ABCDEFGH", "xG", "ABCD E FGH -", 5)]
    // A card comes back on the side on which it was played.
    [InlineData("ABCDEFGH", "t1", "AbCD E FGH -", 5)]
    [InlineData("ABCDEFGH", "t1 t1", "ABCD E FGH -", 5)]
    [InlineData("ABCDEFGH", "t1 1", "AECD F GHb -", 1)]
    [InlineData("ABCDEFGH", "t0 t4 t5", "ABCD E FGH -", 5)]
    // Short decks leave slots empty.
    [InlineData("ABCDE", "0", "EBCD A  -", 2)]
    [InlineData("ABC", "3", "ABC- -  -", 5)]
    [InlineData("ABC", "0", "-BC- A  -", 2)]
    public void Cards_go_round(string deck, string moves, string expected, int crystals)
    {
        var battle = HandBattle.Create(deck);
        foreach (var move in moves.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (move[0] == 't') KSCardUserAction.Create(new(0), KSLSAction.TurnCard, move[1] - '0').Do(battle.Sim);
            else if (move[0] == 'x') battle.Sim.Cards.DoAmbush(0, move[1] - 'A' + 201);
            else battle.Sim.Cards.DropCardSuccess(0, move[0] - '0');
        Assert.Equal(expected, battle.Text());
        Assert.Equal(crystals, battle.Sim.Crystals.CurrCost(0));
    }

    [Fact]
    public void A_card_that_cannot_be_paid_is_played_and_reported()
    {
        var battle = HandBattle.Create();
        battle.Errors = [];
        battle.Sim.Crystals.AddCurrCost(0, -3);
        battle.Sim.Cards.DropCardSuccess(0, 0);
        Assert.Equal("EBCD F GHA -", battle.Text());
        Assert.Equal(0, battle.Sim.Crystals.CurrCost(0));
        Assert.Equal([KSInvSigAction.Create(new(0), KSLSAction.InvSig.InvCostDep)], battle.Sent);
        Assert.Equal(["[QXBattleCostSystem] invalid cost"], battle.Errors);
    }

    [Fact]
    public void Crystals_grow_with_what_was_left_over_until_the_limit()
    {
        // 2.8 s are 89.6 frames, so the leftover of each crystal shortens the next.
        var crystals = HandBattle.Create().Sim.Crystals;
        var grown = new List<int>();
        for (var frame = 1; frame <= 1000; frame++)
        {
            var before = crystals.CurrCost(0);
            crystals.DoGameTurn();
            if (crystals.CurrCost(0) > before) grown.Add(frame);
        }
        Assert.Equal([90, 180, 269, 359, 449], grown);
        Assert.Equal(crystals.MaxCost, crystals.CurrCost(0));
    }

    [Fact]
    public void Faster_crystals_keep_the_progress()
    {
        var crystals = HandBattle.Create().Sim.Crystals;
        for (var frame = 0; frame < 45; frame++)
            crystals.DoGameTurn();
        crystals.ChangeGenerateTime(1.4f);
        // Half of 1.4 s are 22.4 frames.
        for (var frame = 0; frame < 22; frame++)
            crystals.DoGameTurn();
        Assert.Equal(5, crystals.CurrCost(0));
        crystals.DoGameTurn();
        Assert.Equal(6, crystals.CurrCost(0));
    }

    [Fact]
    public void A_race_card_waits_its_first_time_and_then_its_own()
    {
        var card = new QXRaceCard(HandBattle.Create().Sim, new(HandBattle.Content.Card(210)!, 1));
        Assert.Equal(32, FramesUntil(card, () => card.IsReady));
        card.StartCooldown();
        Assert.Equal(16, FramesUntil(card, () => card.IsReady));
        card.AddCDTime(1);
        Assert.Equal(32, FramesUntil(card, () => card.IsReady));
    }

    [Fact]
    public void A_race_card_with_room_gathers_charges()
    {
        var content = TestContent.Build("""
            { "Card": { "211": { "Type": 3, "CallID": 221 } },
              "Skill": { "221": { "SkillType": 1, "TiggerCond1": "1", "TiggerCond2": "2", "TiggerCond3": "0", "CD": 1 } } }
            """);
        var card = new QXRaceCard(new TestBattle(content).Sim, new(content.Card(211)!, 1));
        // A charge needs more than its time; what is over counts for the next.
        Assert.Equal(33, FramesUntil(card, () => card.CurReadyCount == 1));
        Assert.Equal(32, FramesUntil(card, () => card.CurReadyCount == 2));
        for (var frame = 0; frame < 100; frame++)
            card.DoGameTurn();
        Assert.Equal((2, FInt32.Zero), (card.CurReadyCount, card.CDAmount));
        card.StartCooldown();
        Assert.Equal((1, true), (card.CurReadyCount, card.IsReady));
    }

    private static int FramesUntil(QXRaceCard card, Func<bool> condition)
    {
        for (var frame = 1; ; frame++)
        {
            card.DoGameTurn();
            if (condition()) return frame;
        }
    }
}
