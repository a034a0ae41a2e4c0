/*
 * Tests what a player's control allows, shows and sends between a player's wish and the turn in
 * which the action runs. A control only puts actions into battle.Sent; the simulation changes when
 * RunSent carries them out. The asserts in between therefore see the control's own view, with
 * crystals reserved and slots busy, and those afterwards see the battle's state. Battles start
 * with 5 crystals, a fighter costs 3, and 32 frames make a second.
 */
namespace Battle.Tests;

public sealed class PlayerControlTests
{
    private static readonly QXBattlePlayerID Seat = new(0);
    private static readonly Byte2 Cell = new(4, 5);

    [Fact]
    public void A_play_is_reserved_until_its_action_has_run()
    {
        var battle = HandBattle.Create();
        var control = new PlayerControl(battle.Sim, Seat, localHuman: true);
        Assert.Equal(DeployResult.Sent, control.Deploy(1, Cell));
        // The battle still has 5 crystals; the control takes off the 3 of the card that is under
        // way.
        Assert.Equal((2, true), (control.Crystals, control.IsBusy(1)));
        Assert.Equal(DeployResult.Refused, control.Deploy(1, Cell));

        // An effect that makes the card free in flight frees its crystals too.
        battle.Sim.Cards.GetPlayerCards(0)[1]!.Cost = 0;
        // The reserve is worked out from the card's present cost and not from the cost when it was
        // sent, so 5 - 0 are left.
        Assert.Equal(5, control.Crystals);

        battle.RunSent();
        Assert.Equal((5, false), (control.Crystals, control.IsBusy(1)));
        Assert.Equal("AECD F GHB -", battle.Text());
        var unit = Assert.Single(battle.Sim.Units.AIUnitTypeMap(0, KSGlobalEnum.UNIT_TYPE.ARMY).OldestFirst.ToArray());
        Assert.Equal((Seat, battle.Sim.Grid.GridToFPoint(Cell)), (unit.PlayerID, unit.Position));
    }

    [Theory]
    [InlineData(true, 2, DeployResult.Waiting)]
    [InlineData(true, 1, DeployResult.Refused)]
    [InlineData(false, 2, DeployResult.Refused)]
    public void Only_a_human_here_waits_and_only_for_one_crystal(bool localHuman, int crystals, DeployResult expected)
    {
        var battle = HandBattle.Create();
        var control = new PlayerControl(battle.Sim, Seat, localHuman);
        // Brings the 5 crystals of the start down to the wanted number. The card costs 3, so 2 is
        // one short and 1 is two short.
        battle.Sim.Crystals.AddCurrCost(0, crystals - 5);
        Assert.Equal(expected, control.Deploy(1, Cell));
        Assert.Empty(battle.Sent);
        if (expected != DeployResult.Waiting) return;

        Assert.True(control.IsBusy(1));
        battle.Sim.Crystals.AddCurrCost(0, 1);
        // The 3 crystals would pay for card 0, but the waiting card has the first claim on them.
        // Work then sends the waiting one, which leaves 3 - 3 = 0.
        Assert.Equal(DeployResult.Refused, control.Deploy(0, Cell));
        control.Work();
        Assert.Equal([KSCardDeployAction.Create(battle.Sim.Data, Seat, 202, 1, Cell)], battle.Sent);
        Assert.Equal(0, control.Crystals);
    }

    [Fact]
    public void A_human_here_sees_and_plays_his_turned_card_at_once()
    {
        var battle = HandBattle.Create();
        var (here, elsewhere) = (new PlayerControl(battle.Sim, Seat, localHuman: true), new PlayerControl(battle.Sim, new(1), localHuman: false));
        here.Turn(1);
        elsewhere.Turn(1);
        // Both turns are only sent so far. The local human already sees b (234), while the other
        // control shows B (202) and keeps the slot busy until the action has run.
        Assert.Equal((234, 202), (here.Shown(1)!.CardID, elsewhere.Shown(1)!.CardID));
        Assert.True(elsewhere.IsBusy(1));
        here.Deploy(1, Cell);
        // The turned side costs 4, not 3, so 1 of the 5 is left. The turn was sent before the
        // play, and running them in that order makes the battle play b.
        Assert.Equal(1, here.Crystals);
        battle.RunSent();
        Assert.Equal(("AECD F GHb -", "AbCD E FGH -"), (battle.Text(0), battle.Text(1)));
        Assert.Equal((205, 234), (here.Shown(1)!.CardID, elsewhere.Shown(1)!.CardID));
    }

    [Fact]
    public void A_human_race_card_takes_a_card_of_the_hand()
    {
        var battle = HandBattle.Create();
        var control = new PlayerControl(battle.Sim, Seat, localHuman: true);
        // The race card has to wait a second first, which the 32 frames below supply. They are too
        // few for a new crystal, so 5 - 3 = 2 remain.
        Assert.False(control.DropOnRace(2));
        battle.Run(32);
        Assert.True(control.DropOnRace(2));
        Assert.Equal((2, true, true), (control.Crystals, control.IsBusy(2), control.IsBusy(QXBattleCardSystem.RACE_CARD_INDEX)));
        battle.RunSent();
        Assert.Equal("ABED F GH C", battle.Text());
        Assert.Equal((2, false), (control.Crystals, control.IsBusy(2)));

        // Ready or not, it is away until the card set aside is played; then its wait begins.
        battle.Run(32);
        Assert.False(control.CanDeploy(QXBattleCardSystem.RACE_CARD_INDEX));
        // The card set aside was paid when it was dropped on the race card. Playing it starts the
        // wait of 0.5 s, which the 16 frames below cover.
        Assert.Equal(DeployResult.Sent, control.Deploy(QXBattleCardSystem.AMBUSH_CARD_INDEX, Cell));
        battle.RunSent();
        Assert.False(control.CanDeploy(QXBattleCardSystem.RACE_CARD_INDEX));
        battle.Run(16);
        Assert.True(control.CanDeploy(QXBattleCardSystem.RACE_CARD_INDEX));
    }

    [Fact]
    public void A_spell_is_cast_and_a_race_card_dropped_on_the_field()
    {
        var battle = HandBattle.Create("SBCDEFGH", KSGlobalEnum.RACE_TYPE.DEVIL);
        var control = new PlayerControl(battle.Sim, Seat, localHuman: false);
        // This race drops its card on the field itself, but the first wait of one second has not
        // passed. The spell takes off 3 s, so the card is ready without a single frame.
        Assert.Equal(DeployResult.Refused, control.Deploy(QXBattleCardSystem.RACE_CARD_INDEX, Cell));
        // The spell lengthens the wait of the race card by -3 s.
        Assert.Equal(DeployResult.Sent, control.Deploy(0, Cell));
        battle.RunSent();
        Assert.Equal(DeployResult.Sent, control.Deploy(QXBattleCardSystem.RACE_CARD_INDEX, Cell));
        Assert.Equal([KSRaceCastAction.Create(battle.Sim.Data, Seat, 0, Cell)], battle.Sent);
        battle.RunSent();
        // The cast has begun a new wait, and no frame has passed since.
        Assert.Equal(DeployResult.Refused, control.Deploy(QXBattleCardSystem.RACE_CARD_INDEX, Cell));
    }

    [Fact]
    public void Hints_go_to_a_partner_only_and_once_for_a_cell()
    {
        // With two players there is no partner and nothing is sent. With four, three of the five
        // calls change something: the first cell, the next cell and the withdrawal by null. The
        // repeated ones are swallowed.
        foreach (var (players, expected) in new[] { (2, 0), (4, 3) })
        {
            var battle = HandBattle.Create(players: players);
            var control = new PlayerControl(battle.Sim, Seat, localHuman: true);
            control.Hint(0, Cell);
            control.Hint(0, Cell);
            control.Hint(0, Cell + 1);
            control.Hint(0, null);
            control.Hint(0, null);
            Assert.Equal(expected, battle.Sent.Count);
        }
    }

    [Fact]
    public void After_the_end_only_emotes_are_sent()
    {
        var battle = HandBattle.Create();
        var control = new PlayerControl(battle.Sim, Seat, localHuman: true);
        battle.Sim.Data.Goals[1] = 3;
        // Three goals for the other side decide the battle, and the frame lets the simulation
        // notice that before the control is asked.
        battle.Run(1);
        Assert.Equal(DeployResult.Refused, control.Deploy(1, Cell));
        control.Select(1);
        control.Turn(1);
        control.Emote(5);
        Assert.Equal([KSEmoteAction.Create(Seat, 5, KSEmoteAction.EmoteClass.Emoji)], battle.Sent);
    }

    [Fact]
    public void The_zone_follows_the_goals_while_a_card_is_selected()
    {
        var battle = HandBattle.Create();
        var control = new PlayerControl(battle.Sim, Seat, localHuman: true);
        // The stage closes the 16 rows on the other side, and 12 after a goal.
        Assert.Equal(0, ClosedRows());
        control.Select(0);
        Assert.Equal(16, ClosedRows());
        battle.Sim.Data.Goals[0] = 1;
        // The goal alone does not move the zone; Work brings it up to date.
        control.Work();
        Assert.Equal(12, ClosedRows());
        control.Select(QXBattleCardSystem.INVALID_CARD_INDEX);
        Assert.Equal(0, ClosedRows());

        // Column 0 stands for the whole row, and with no card selected no row counts as closed.
        int ClosedRows() => Enumerable.Range(0, battle.Sim.Grid.Height).Count(y => control.Zone.IsClosed(0, y));
    }
}
