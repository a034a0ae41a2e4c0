/*
 * Plays the tutorial battles in a headless game by simulated taps, drags and keys, and checks what
 * becomes of the battle and the training record. Begin loads a training step and waits for its
 * battle. Play and TapAway then wait in Hear for the captain's words before they act, so their
 * calls must follow the order of the lessons. The battle is reached through the static
 * QXBattle.Instance, which is why Begin comes before anything that reads Battle.
 */
using System.Numerics;
using Quorvex;
using Quorvex.Battle;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>The tutorial's battles, played as Captain Wick says, and otherwise. Places are window pixels from the top left.</summary>
public sealed class SchoolTests : IDisposable
{
    /// <summary>
    /// The first three are slots of the hand, 149 pixels apart as in Card: 182 + 149 = 331. These
    /// places count y downwards and go through Flip before they reach the engine.
    /// </summary>
    private static readonly Vector2 Squire = new(182, 1130), Archers = new(331, 1130), Ram = new(480, 1130), Power = new(60, 1180), Field = new(300, 760);

    private readonly LonelyGame game = new();

    private Engine engine => game.Engine;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_does_what_he_is_told_and_then_nothing_wins_the_first_battle(bool byTapping)
    {
        Begin(0);
        Play("You are just in time", Squire, byTapping);
        TapAway("Look, a visitor");
        Play("Put the Archers", Archers, byTapping);
        TapAway("Now we visit them");
        Assert.InRange(Battle.Sim.AccTime.ToFloat(), 5, 12); // the guard has fallen
        Play("The Ram thinks", Ram, byTapping);
        TapAway("Now it is your battle");
        SeeLeftTowerFall();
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
        SeeLeftTowerFall();
        Assert.True(AfterTheBattle().Finished);
    }

    [Theory]
    [InlineData(false, "TUTORIAL_BATTLE")] // Escape begins the battle again
    [InlineData(true, "TUTORIAL_LOBBY")]
    public void Whoever_has_seen_enough_may_skip(bool skips, string next)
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

    /// <summary>Also where texts are a third longer than here.</summary>
    [Theory]
    [InlineData("de_dd", 0)]
    [InlineData("ja_jp", 0)]
    [InlineData("en_us", 3)]
    public void In_every_battle_the_captain_covers_nothing_that_he_speaks_of(string language, int longer)
    {
        QXLocalization.Instance.Locale = language;
        try
        {
            for (var step = 0; step < 6; step++)
            {
                Begin(step);
                foreach (var lesson in TrainingBehaviour.Instance!.CurrentStepRoot!.GetAllBelow<TrainingModule>().FindAll(static lesson => lesson.storyId != 0))
                {
                    var record = AutoGen.String.Resolve(lesson.storyId)!;
                    // The addition goes to the end: with longer at 3, a text of 60 letters becomes
                    // 60 + 1 + 20 = 81. It has to be made before Hear looks the text up.
                    if (longer > 0) record.en_us += $" {record.en_us[..(record.en_us.Length / longer)]}";
                    Hear(QXLocalization.Get(lesson.storyId));
                    var path = Points();
                    if (Environment.GetEnvironmentVariable("PICTURES") is { } pictures) engine.Picture($"{pictures}/{language}{longer}-{lesson.storyId}.png");
                    var words = Scene.Find("Captain")!.GetAllBelow<Label>().Single(static label => label.Wrap);
                    var bubble = ((UiNode)words.Node.Parent!).WorldRect;
                    // Lays the words out again in the label's own size and font size, because a
                    // bubble that covers nothing could still cut its text.
                    Assert.False(Assets.Text.Lay(words.Text, TextStyle.Of(Assets.Theme.Look(words.Look), Assets.Theme) with { Size = words.FontSize, Wrap = true }, ((UiNode)words.Node).Size).IsCut, words.Text);
                    // Both ends of the hand's path count as rectangles of one pixel, so the bubble
                    // may cover neither the start nor the goal of a gesture.
                    var shown = Scene.Find("Marks")!.Children.Select(static mark => ((UiNode)mark).WorldRect).Concat(path.Select(static place => new Rect(place.X, place.Y, 1, 1)));
                    Assert.DoesNotContain(shown, bubble.Overlaps);
                    // Points gives world places, whose y already runs upwards, so they need no
                    // Flip as Field does. Without a moving hand the path is empty and a tap leads
                    // on.
                    if (path is [var from, var to]) engine.Drag(from, to, 0.3);
                    else engine.Tap(Flip(Field));
                }
            }
        }
        finally
        {
            // The locale belongs to a shared instance, so it is set back even when an assertion
            // fails; later tests would otherwise read another language.
            QXLocalization.Instance.Locale = QXLocalization.defaultLocale;
        }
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
            // About a third of the moves are taps. Half of the drags begin anywhere and half at a
            // slot of the hand, so that cards do get played.
            if (dice.Next(3) == 0) engine.Tap(Flip(from));
            else engine.Drag(Flip(dice.Next(2) == 0 ? from : Card(dice.Next(4))), Flip(to), 0.2);
            Wait(0.3);
            // Counts the rounds in a row in which the battle's clock stood still. One round that
            // moves it sets the count back to 0.
            still = Battle.Sim.AccTime == before ? still + 1 : 0;
            if (still < 20) continue;
            // After 20 such rounds the useful moves are tried in turn: each card to the power's
            // place, a little way down, and onto the field, then the power to eleven places from x
            // 60 to 660. Something among them must move the clock. The count is not reset here, so
            // another round that stands still leads straight back to this search.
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
    /// <summary>
    /// Converts between y from the top and y from the bottom in a height of 1280: 1130 becomes 150.
    /// Applied twice, it gives the first place back.
    /// </summary>
    private static Vector2 Flip(Vector2 place) => place with { Y = 1280 - place.Y };

    private static Vector2 Card(int slot) => new(182 + 149 * slot, 1130);

    /// <summary>Where the hand begins and ends, if there is one. It jumps back from there again and again.</summary>
    private Vector2[] Points()
    {
        // The hand glides in small steps and then jumps from its end to its start, so the longest
        // way between two sightings is that jump: now is the start and before the end. The 240
        // frames make four seconds. A hand that is missing or stands still leaves the result
        // empty.
        Vector2? last = null;
        var (longest, ends) = (0f, Array.Empty<Vector2>());
        for (var frame = 0; frame < 240; frame++)
        {
            engine.Step(1 / 60.0);
            if (Battle.Node.GetBelow<TrainingGesture>() is not { Node.WorldPosition: var tip }) continue;
            var now = new Vector2(tip.X, tip.Y);
            if (last is { } before && Vector2.Distance(before, now) > longest) (longest, ends) = (Vector2.Distance(before, now), [now, before]);
            last = now;
        }
        return ends;
    }

    private void Begin(int step)
    {
        // Kept so that the battle of an earlier step, which may still be there while the next one
        // loads, is not taken for the new one.
        var before = QXBattle.Instance;
        var record = new TrainingData { ModuleName = "TUTORIAL_BATTLE", Step = step };
        QXModuleManager.SavedTraining = record;
        QXModuleManager.Instance!.LoadSavedTraining();
        engine.Until(() =>
        {
            Thread.Sleep(1); // files are read meanwhile
            return QXBattle.Instance is { Hud.IsActive: true } now && now != before;
        }, limit: 100);
    }

    /// <summary>That is what the Ram is sent for.</summary>
    private void SeeLeftTowerFall() => engine.Until(static () => !Battle.Sim.Units.AliveAIs.Any(static unit =>
        unit is { Side: 1, UnitType: KSGlobalEnum.UNIT_TYPE.CORE } && Battle.Sim.Grid.FPointToGrid(unit.Position).x < 6), limit: 40, step: 0.05);

    /// <summary>What becomes of the tutorial, as soon as the result is there.</summary>
    private TrainingData AfterTheBattle()
    {
        var isOver = false;
        // Has to be added while the battle still runs: a result that came earlier would go
        // unheard, and the wait below would run to its limit.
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
