/*
 * Checks how a computer player picks among its rules, by watching the actions it sends. Most tests
 * write rules as JSON, let one computer run for a number of frames and compare what it did and
 * when. Emotes serve as the simplest visible action, because their number tells which usage was
 * taken. The last test drives four computers by hand on one battle to see what partners share.
 */
namespace Battle.Tests;

public sealed class ChoiceTests
{
    /// <summary>Emotes tell which usages it takes, over many looks at its rules.</summary>
    [Theory]
    // Only the highest priority counts, and by weight among equals.
    [InlineData("""{ "MaxPriority": 5, "Type1": 3, "Card1ID": 1, "Priority1": 3, "Weight1": 9, "Type2": 3, "Card2ID": 2, "Priority2": 5, "Weight2": 1, "Type3": 3, "Card3ID": 3, "Priority3": 5, "Weight3": 1 }""", "2 3")]
    [InlineData("""{ "Type1": 3, "Card1ID": 1, "Weight1": 0, "Type2": 3, "Card2ID": 2, "Weight2": 5 }""", "2")]
    [InlineData("""{ "Type1": 3, "Card1ID": 1 }""", "1")]
    [InlineData("""{ "Type1": 3, "Card1ID": 1, "Priority1": -2, "Weight1": 1 }""", "")]
    // A rule that cannot reach what was found is not looked at, whatever its usages say.
    [InlineData("""{ "MaxPriority": 2, "Type1": 3, "Card1ID": 1, "Priority1": 9 }, { "MaxPriority": 3, "Type1": 3, "Card1ID": 2, "Priority1": 3 }""", "2")]
    // For other races and levels.
    [InlineData("""{ "SelfRace": 2, "Type1": 3, "Card1ID": 1 }, { "EnemyRace": 3, "Type1": 3, "Card1ID": 2 }, { "AILevel": 10, "Type1": 3, "Card1ID": 3 }, { "AILevel": 9, "SelfRace": 1, "Type1": 3, "Card1ID": 4 }""", "4")]
    public void Takes_the_best_usage(string rules, string emotes)
    {
        // Fifty seconds give chance enough looks to take each usage that can be taken. Duplicates
        // and order are dropped, since both depend on the draw.
        var battle = new ComputerBattle(ComputerBattle.Rules(rules));
        var taken = battle.Watch(battle.Computer(), 32 * 50).Select(seen => seen.Action.Caster).Distinct().Order();
        Assert.Equal(emotes, string.Join(' ', taken));
    }

    [Fact]
    public void Waits_for_a_rule_from_its_last_use()
    {
        // The first use comes after 2 seconds, frame 64, and each later one 3 seconds or 96 frames
        // after the last: 160, 256. The next would be at 352, past the end.
        var battle = new ComputerBattle(ComputerBattle.Rules(
            """{ "Condition1ID": 1, "Type1": 3, "Card1ID": 1 }""", """{ "1": { "ConditionType": 0, "Parameter1": 2, "Parameter2": 3 } }"""));
        Assert.Equal([64, 160, 256], battle.Watch(battle.Computer(), 300).Select(seen => seen.Frame));
    }

    [Fact]
    public void Rules_that_lack_a_record_are_reported_and_never_pass()
    {
        // Each of the three rules lacks something: condition 77, position 88, or a readable
        // parameter in position 1.
        var battle = new ComputerBattle(ComputerBattle.Rules(
            """{ "Condition2ID": 77, "Type1": 3 }, { "Type1": 0, "Card1ID": 101, "Weight1": 1, "Position1ID": 88 }, { "Type1": 0, "Card1ID": 101, "Position1ID": 1 }""",
            positions: """{ "1": { "Parameter7": "here" } }"""));
        battle.Battle.Errors = [];
        battle.Battle.Spawn(1, 0, new(5, 5));
        var seen = battle.Watch(battle.Computer(), 1000);
        // Three errors in 1000 frames mean one for each rule, not one for each look.
        Assert.Equal(3, battle.Battle.Errors.Count);
        // Selecting a card is still allowed; playing it or sending an emote is not.
        Assert.All(seen, action => Assert.Equal(KSLSAction.SelectCard, action.Action.ActionType));
    }

    [Fact]
    public void The_chosen_card_is_played_wherever_in_the_hand_it_is_by_then()
    {
        var battle = new ComputerBattle(ComputerBattle.Rules(
            """{ "Type1": 0, "Card1ID": 19, "Weight1": 1, "Position1ID": 1 }""", positions: """{ "1": { "PositionType": 1 } }"""));
        var (computer, hand) = (battle.Computer(), battle.Sim.Cards.GetPlayerCards(0));
        // The action names a place in the hand, so the card itself is kept before the hand is
        // turned round.
        var selected = Assert.Single(battle.Watch(computer, 32)).Action;
        var card = hand[selected.Caster]!;
        Array.Reverse(hand.HandCards);

        // Further selections may come in between, but just one action may play a card.
        var played = battle.Watch(computer, 48).Select(seen => seen.Action).Single(action => action.ActionType != KSLSAction.SelectCard);
        Assert.Same(card, battle.Sim.Data.GetCardWithAction(0, played.CasterCard));
    }

    [Fact]
    public void Partners_share_their_goals_and_do_not_repeat_each_other()
    {
        var rules = ComputerBattle.Rules(
            """{ "Condition1ID": 1, "Type1": 3, "Card1ID": 1 }""", """{ "1": { "ConditionType": 2, "Parameter2": 2, "Parameter3": 1 } }""");
        var battle = new TestBattle(TestContent.BuildMatch(null, rules), players: 4);
        PlayerControl[] controls = [.. Enumerable.Range(0, 4).Select(seat => new PlayerControl(battle.Sim, new(seat), localHuman: false))];
        // Only the side of seats 0 and 2 has a goal, so seats 1 and 3 do not meet the condition.
        battle.Sim.Data.Goals[0] = 1;
        // Seat 2 works first and uses the rule. Seat 0 meets the condition as well, but must stay
        // silent because its partner has already spoken.
        foreach (var seat in (int[])[2, 0, 1, 3])
        {
            var computer = new QXNPCAI(controls, seat, seat ^ 1, new(0, 9) { DeckStrategy = [1] }, seed: 1);
            for (var frame = 0; frame < 32; frame++)
                computer.Work();
        }
        Assert.Equal([2], battle.Sent.Select(action => (int)action.PlayerID.Index));
    }
}
