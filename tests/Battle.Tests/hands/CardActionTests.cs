/*
 * Runs wrong and random actions directly on a battle, without the checks a player's control makes
 * before sending. The outcome is read from the card text of seat 0, the collected errors and the
 * actions sent in answer.
 */
namespace Battle.Tests;

/// <summary>Actions come from peers: whatever they hold, nothing may break, and every client does the same.</summary>
public sealed class CardActionTests
{
    private static readonly QXBattlePlayerID Seat = new(0);

    [Fact]
    public void A_card_from_the_wrong_slot_is_reported_and_played()
    {
        var battle = HandBattle.Create();
        battle.Errors = [];
        // Card 201 is A, but slot 2 holds C. The slot decides: C is played and E takes its place,
        // while the mismatch is only reported.
        KSCardDeployAction.Create(battle.Sim.Data, Seat, 201, 2, new(4, 5)).Do(battle.Sim);
        Assert.Equal([KSInvSigAction.Create(Seat, KSLSAction.InvSig.InvCardDep)], battle.Sent);
        Assert.Equal("ABED F GHC -", battle.Text());
        Assert.Equal(1, battle.Sim.Units.AIUnitTypeMap(0, KSGlobalEnum.UNIT_TYPE.ARMY).Count);
    }

    [Theory]
    [InlineData(KSLSAction.CardDeploy, 7, false, "[KSCardDeployAction] invalid ActionCard")]
    [InlineData(KSLSAction.CardDeploy, 0, true, "[KSCardDeployAction] invalid ActionCard")]
    [InlineData(KSLSAction.CardCast, 7, false, "[KSCardCastAction] invalid CardAction")]
    [InlineData(KSLSAction.RaceCast, 0, true, "[KSRaceCastAction] Invalid ActionCard")]
    public void A_card_that_the_deck_lacks_is_dropped(byte kind, byte index, bool special, string error)
    {
        // A deck of seven has nothing at index 7. Only B has a second side, so a special card at
        // index 0 is missing too.
        var battle = HandBattle.Create("ABCDEFG");
        battle.Errors = [];
        var hash = battle.Text();
        new KSLSAction { ActionType = kind, PlayerID = Seat, HasCard = true, CasterCard = new(special, index) }.Do(battle.Sim);
        Assert.Equal([error], battle.Errors);
        Assert.Equal(hash, battle.Text());
    }

    [Fact]
    public void No_action_word_breaks_the_battle()
    {
        var battle = HandBattle.Create();
        battle.Errors = [];
        var random = new KSRandom(3);
        for (var i = 0; i < 2000; i++)
            new KSLSAction(random.Next()) { ActionType = (byte)random.Next(9) }.Do(battle.Sim);
        // An empty place prints as '-', which is no letter, so this counts the cards: there must
        // still be eight.
        Assert.Equal(8, battle.Text().Count(char.IsAsciiLetter));
    }
}
