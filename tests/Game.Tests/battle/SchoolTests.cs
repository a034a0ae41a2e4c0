using System.Numerics;
using Quorvex;
using Quorvex.Battle;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>The tutorial's battles, played as Captain Wick says, and otherwise. Places are window pixels from the top left.</summary>
public sealed class SchoolTests : IDisposable
{
    private static readonly Vector2 Squire = new(182, 1130), Archers = new(331, 1130), Ram = new(480, 1130), Power = new(60, 1180), Field = new(300, 760);

    private readonly LonelyGame game = new();

    private Engine engine => game.Engine;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_does_what_he_is_told_and_then_nothing_wins_the_first_battle(bool byTapping)
    {
        Begin(0);
        Play("You are just in time", Squire, byTapping);
        TapAway("Look, a visitor");
        Play("Put the Archers", Archers, byTapping);
        TapAway("Now we visit them");
        Assert.InRange(Battle.Sim.AccTime.ToFloat(), 5, 12); // the guard has fallen
        Play("The Ram thinks", Ram, byTapping);
        TapAway("Now it is your battle");
        engine.Until(() => QXBattleData.Instance.MainGoal > 0, limit: 40, step: 0.05);
        Assert.Equal("TUTORIAL_LOBBY", AfterTheBattle().ModuleName);
        Assert.Equal(0, QXBattleData.Instance.RivalGoal);
    }

    [Fact]
    public void The_second_battle_teaches_the_ambush_and_ends_the_school()
    {
        Begin(1);
        Play("The Squire first", Squire, byTapping: false);
        Wait(1);
        engine.Drag(Flip(Ram), Flip(Field)); // a later lesson needs him
        Hear("Now a trick");
        engine.Drag(Flip(Ram), Flip(Field)); // the field is not the round card
        Wait(0.5);
        Assert.NotNull(Battle.Hands.FindHandCard(0, RamCard));
        engine.Drag(Flip(Ram), Flip(Power));
        Play("Now let him out", Power, byTapping: false);
        Wait(1);
        Assert.True(Own.Exists(unit => Battle.Sim.Grid.FPointToGrid(unit.Position) is { x: < 6, y: > 10 }));
        Assert.True(AfterTheBattle().Finished);
    }

    [Theory]
    [InlineData(false, "TUTORIAL_BATTLE")] // Escape begins the battle again
    [InlineData(true, "TUTORIAL_LOBBY")]
    public void Who_has_seen_enough_may_skip(bool skips, string next)
    {
        Begin(0);
        Hear("You are just in time");
        if (skips) engine.Tap("Skip");
        else engine.Key(Key.Back);
        engine.Step(1);
        Assert.True(Battle.IsInterrupted);
        engine.Tap("row/Yes");
        engine.Step(1);
        Assert.Equal(next, QXModuleManager.Training!.ModuleName);
    }

    /// <summary>However the player has tapped and dragged about: one of the right things still leads on, and in the end everything lies in its place.</summary>
    [Theory]
    [InlineData(0, 36)] // sets the lesson's card aside
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    public void Nobody_gets_stuck(int step, int seed)
    {
        Begin(step);
        var (dice, still) = (new Random(seed), 0);
        while (Battle.Sim.State != State.FINISH)
        {
            var before = Battle.Sim.AccTime;
            var (from, to) = (new Vector2(dice.Next(20, 700), dice.Next(250, 1260)), new Vector2(dice.Next(20, 700), dice.Next(250, 1260)));
            if (dice.Next(3) == 0) engine.Tap(Flip(from));
            else engine.Drag(Flip(dice.Next(2) == 0 ? from : Card(dice.Next(4))), Flip(to), 0.2);
            Wait(0.3);
            still = Battle.Sim.AccTime == before ? still + 1 : 0;
            if (still < 20) continue;
            for (var card = 0; card < 4; card++)
            {
                engine.Drag(Flip(Card(card)), Flip(Power), 0.2);
                engine.Drag(Flip(Card(card)), Flip(Card(card) + new Vector2(0, 60)), 0.2); // turns it
                Wait(1);
                engine.Drag(Flip(Card(card)), Flip(Field), 0.2);
            }
            for (var x = 60; x < 720; x += 60) engine.Drag(Flip(Power), Flip(new(x, 560)), 0.2);
            Wait(1);
            Assert.True(Battle.Sim.AccTime != before, $"nothing leads on\n{engine.Dump()}");
        }
        Wait(0.5);
        Assert.False(Battle.Pause);
        Assert.Null(Battle.Node.GetBelow<TransformRestorable>(inactive: true));
    }

    private static QXBattle Battle => QXBattle.Instance!;
    private static int RamCard => Battle.Sim.Cards.GetPlayerCards(0).HandCards[2]!.CardID;
    private static List<KSQuorvexAI> Own => [.. Battle.Sim.Units.AliveAIs.Where(unit => unit.Side == 0 && unit.UnitType != KSGlobalEnum.UNIT_TYPE.CORE)];
    private static Vector2 Flip(Vector2 place) => place with { Y = 1280 - place.Y };

    private static Vector2 Card(int slot) => new(182 + 149 * slot, 1130);

    private void Begin(int step)
    {
        var record = new TrainingData { ModuleName = "TUTORIAL_BATTLE", Step = step };
        QXModuleManager.SavedTraining = record;
        QXModuleManager.Instance!.LoadSavedTraining();
        engine.Until(() => QXBattle.Instance is { Hud.IsActive: true });
    }

    /// <summary>What becomes of the tutorial, as soon as the result is there.</summary>
    private TrainingData AfterTheBattle()
    {
        var isOver = false;
        Battle.Finished.Add(() => isOver = true);
        engine.Until(() => isOver, limit: 400, step: 0.1);
        return QXModuleManager.SavedTraining!;
    }

    private void Play(string words, Vector2 card, bool byTapping)
    {
        Hear(words);
        if (!byTapping) engine.Drag(Flip(card), Flip(Field), 0.3);
        else
        {
            engine.Tap(Flip(card));
            engine.Tap(Flip(Field));
        }
    }

    private void TapAway(string words)
    {
        Hear(words);
        engine.Tap(Flip(Field));
    }

    private void Hear(string words)
    {
        engine.Until(() => Scene.Find("Captain")?.GetAllBelow<Label>().Exists(label => label.Text.StartsWith(words, StringComparison.Ordinal)) == true, limit: 20);
        Wait(0.5);
    }

    private void Wait(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 1 / 60.0)
            engine.Step(1 / 60.0);
    }
}
