using System.Numerics;
using Quorvex;
using Quorvex.Battle;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>A match played with the mouse, well and clumsily. Places are window pixels from the top left.</summary>
public sealed class HandTests : IDisposable
{
    private static readonly Vector2 OwnHalf = new(250, 800), Tray = new(640, 1215);

    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;

    public HandTests()
    {
        Assets.Use(typeof(QXModuleManager).Assembly);
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
    }

    public void Dispose()
    {
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        engine.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(250, 800, true)]   // own half
    [InlineData(360, 538, true)]   // river
    [InlineData(360, 250, true)]   // the other half
    [InlineData(5, 300, false)]    // beside the field
    [InlineData(640, 1215, false)] // still over the hand
    [InlineData(360, 40, false)]   // the sky
    [InlineData(-300, 700, false)] // out of the window
    public void A_dropped_card_lands_on_own_dry_ground_or_comes_back(float x, float y, bool isPlayed)
    {
        Start();
        var (card, crystals) = (Hand[0], Battle.Control.Crystals);
        Drag(0, new(x, y));
        Wait(2);
        Assert.Equal(isPlayed, Hand[0] != card);
        Assert.Equal(isPlayed ? crystals - card!.Cost : crystals, Battle.Control.Crystals, tolerance: 1);
        Assert.Equal(isPlayed ? card!.Def.Count : 0, Own.Count);
        Assert.All(Own, unit => Assert.True(unit.Position.z < 0 && !Battle.Sim.Grid.CheckGrid(CellOf(unit).y, CellOf(unit).x, KSBattleGrid.GRID_MASK_BLOCK)));
        AssertTidy();
    }

    [Fact]
    public void Cards_that_are_too_dear_come_back_and_one_that_lacks_a_crystal_waits()
    {
        Start();
        for (var i = 0; i < 8; i++)
            Drag(i % 4, OwnHalf + new Vector2(20 * i, 0), 0.05);
        Assert.InRange(Battle.Control.Crystals, 0, 2);
        Wait(12);
        AssertTidy();
        Drag(1, OwnHalf);
        Wait(2);
        AssertTidy();
    }

    [Fact]
    public void A_card_tells_at_every_drag_what_is_missing_and_counts_on_until_it_can_be_paid()
    {
        Start();
        var slot = -1;
        bool IsMissing(int crystals) => (slot = Array.FindIndex(Hand, card => card!.Cost == Battle.Control.Crystals + crystals)) >= 0;
        for (; !IsMissing(2); Wait(2))
            for (var i = 0; i < 4 && Hand[i]!.Cost <= Battle.Control.Crystals; i++)
                Drag(i, OwnHalf);
        for (var i = 0; i < 2; i++)
        {
            (engine.Input.Pointer, engine.Input.IsDown) = (Slot(slot), true);
            Wait(0.05);
            engine.Input.Pointer = Flip(OwnHalf);
            Wait(0.1);
            Assert.Contains($"{Battle.Control.Crystals}/{Hand[slot]!.Cost}", Told);
            engine.Input.Pointer = Slot(slot);
            Wait(0.05);
            engine.Input.IsDown = false;
            Wait(0.4);
        }
        engine.Until(() => IsMissing(1));
        var cost = Hand[slot]!.Cost;
        Drag(slot, OwnHalf, 0.1);
        Wait(0.1);
        Assert.Equal([$"{cost - 1}/{cost}"], Told);
        engine.Until(() => !Battle.Control.IsWaiting(slot));
        Wait(0.1);
        Assert.Equal([$"-{cost}"], Told);
        Wait(1);
        Assert.Empty(Told);
    }

    [Fact]
    public void Cards_tremble_as_long_as_the_crystals_are_full()
    {
        Start();
        engine.Until(() => Battle.Control.Crystals == 10, limit: 60);
        Wait(0.1);
        Assert.NotEmpty(Trembling());
        Drag(0, OwnHalf);
        Wait(1);
        Assert.Empty(Trembling());

        static IEnumerable<Animator> Trembling() => Battle.Node.GetAllBelow<Animator>(inactive: true).Where(static animator => animator.Get("Shake") != 0);
    }

    [Fact]
    public void A_tap_chooses_a_card_and_the_next_one_plays_it()
    {
        Start();
        var card = Hand[2];
        engine.Tap(Slot(2));
        Assert.Equal(card, Battle.Hands.selectedCard?.Card);
        engine.Tap(Flip(OwnHalf));
        Wait(1);
        Assert.DoesNotContain(card, Hand);
        Assert.Null(Battle.Hands.selectedCard);
    }

    [Fact]
    public void A_card_dropped_on_the_human_power_lies_there_and_plays_for_nothing_later()
    {
        Start();
        Wait(11);
        var (card, cost, crystals) = (Hand[0]!, Hand[0]!.Cost, Battle.Control.Crystals);
        var power = Battle.Hands.GetCardWithIndex(0, QXBattleCardSystem.RACE_CARD_INDEX)!;
        power.DeployFilter = _ => false;
        Drag(0, Power);
        Wait(2);
        Assert.Null(Cards.AmbushCard);
        power.DeployFilter = null;
        Drag(0, Power);
        Wait(2);
        Assert.Equal((card, 0), (Cards.AmbushCard, card.Cost));
        Assert.Equal(crystals - cost, Battle.Control.Crystals, tolerance: 1);
        AssertTidy();
        crystals = Battle.Control.Crystals;
        engine.Drag(Flip(Power), Flip(OwnHalf), 0.3);
        Wait(2);
        Assert.Null(Cards.AmbushCard);
        Assert.Equal(card.Def.Count, Own.Count);
        Assert.InRange(Battle.Control.Crystals, crystals, crystals + 2);
    }

    [Fact]
    public void A_lesson_stops_the_battle_and_yet_has_a_card_played_where_it_wants()
    {
        Start();
        var (card, slot, asked) = (Hand[0], Battle.Hands.GetCardWithIndex(0, 0)!, 0);
        var place = Battle.Sim.Grid.GridToFPoint(new(3, 12)).ToVector3();
        slot.DeployModifier = _ => place;
        slot.DeployFilter = _ => ++asked > 1;
        Battle.Pause = true;
        var time = Battle.Sim.AccTime;
        Drag(0, OwnHalf);
        Wait(1);
        AssertTidy(); // refused
        Drag(0, OwnHalf);
        Wait(1);
        Assert.Equal((true, 2, time), (slot.Deploying, asked, Battle.Sim.AccTime));
        slot.DeployFilter = null;
        slot.DeployModifier = null;
        Battle.Pause = false;
        Wait(1);
        Assert.DoesNotContain(card, Hand);
        Assert.All(Own, unit => Assert.True(Vector3.Distance(place, unit.Position.ToVector3() with { Y = 0 }) < 3));
    }

    [Fact]
    public void Nobody_is_asked_about_a_card_that_cannot_be_paid()
    {
        Start();
        while (Battle.Control.Crystals > 0)
        {
            Drag(0, OwnHalf, 0.05);
            Drag(1, OwnHalf, 0.05);
        }
        var dear = Array.FindIndex(Hand, card => card!.Cost > 2);
        Battle.Hands.GetCardWithIndex(0, dear)!.DeployFilter = _ => throw new InvalidOperationException("asked too early");
        Drag(dear, OwnHalf, 0.05);
        Wait(1);
        AssertTidy();
    }

    [Fact]
    public void The_fusion_power_works_only_among_troops_that_it_moves()
    {
        Start("FUSION:HUMAN");
        Wait(13);
        var power = Cards.RaceCard!;
        engine.Drag(Flip(Power), Flip(OwnHalf), 0.3);
        Wait(1);
        Assert.Equal((true, false), (power.IsReady, PowerShines));
        Drag(Array.FindIndex(Hand, card => card!.Def is { Type: KSGlobalEnum.CARD_TYPE.ARMY, Record.Race: (int)KSGlobalEnum.CARD_RACE.FUSION }), OwnHalf);
        Wait(1);
        Assert.True(PowerShines);
        var rings = Battle.Hands.Hints.Pairs;
        Assert.Equal(0, Allocations.Of(() => rings.SetTwoPairs(power.Card.Def)));
        Assert.True(Battle.Camera.ToScreen(Own[0].Position.ToVector3(), out var place));
        engine.Drag(Flip(Power), place, 0.3);
        Wait(1);
        Assert.False(power.IsReady);
        Assert.True(((UiNode)Battle.Hands.GetCardWithIndex(0, QXBattleCardSystem.RACE_CARD_INDEX)!.Node).Position.Length() < 1);
    }

    [Fact]
    public void A_finger_that_rests_on_a_card_is_told_what_it_does()
    {
        Start();
        var brief = Battle.Node.GetBelow<UICardBrief>(inactive: true)!.Node;
        (engine.Input.Pointer, engine.Input.IsDown) = (Slot(0), true);
        Wait(0.5);
        engine.Input.IsDown = false;
        Wait(0.2);
        Assert.False(brief.Active);
        (engine.Input.Pointer, engine.Input.IsDown) = (Slot(0), true);
        Wait(1.5);
        Assert.True(brief.Active);
        Assert.Contains(QXLocalization.Get(QXAssets.GetCard(Hand[0]!.CardID).NameID), brief.GetAllBelow<Label>().Select(label => label.Text));
        engine.Input.IsDown = false;
        Wait(0.5);
        Assert.False(brief.Active);
    }

    [Fact]
    public void An_emote_is_picked_with_two_taps_and_appears_in_the_own_bubble()
    {
        Start();
        engine.Tap(Flip(new(678, 1238)));
        Wait(0.4);
        engine.Tap(Flip(new(350, 825)));
        Wait(1);
        Assert.False(Battle.Hud.m_Emotes!.isOptionShown);
        var bubble = Battle.Hud.m_Emotes.Node.GetBelow<QXEmojiDialog>(inactive: true)!;
        Assert.Equal("Good luck!", bubble.Node.GetBelow<Label>()?.Text);
    }

    [Fact]
    public void The_card_that_a_partner_is_about_to_play_goes_with_his_connection()
    {
        Start("HUMAN:DEVIL:FUSION:DEVIL");
        var (partner, card) = (new QXBattlePlayerID(2), Battle.Hud.m_DeployHintCard!.Node);
        bool IsShownOnceHeAims()
        {
            Battle.Views.HintAt(partner.Index, 0, new(3, 12));
            return card.Active;
        }
        Assert.True(IsShownOnceHeAims());
        Battle.Hands.SetAway(partner, true);
        Assert.False(card.Active);
        Assert.False(IsShownOnceHeAims()); // that was still on its way
        Battle.Hands.SetAway(partner, false);
        Assert.True(IsShownOnceHeAims());
    }

    [Fact]
    public void Ice_that_comes_anew_as_the_last_melts_leaves_nothing_behind()
    {
        const int Frozen = 300000330;
        Start();
        Drag(0, OwnHalf);
        Wait(2);
        var (unit, field) = (Own[0], BattleSceneView.Instance!);
        var usual = Look();
        field.BuffCue(Frozen, unit, Cue.FIRST_DO);
        field.BuffCue(Frozen, unit, Cue.FIRST_DO);
        Assert.NotEqual(usual, Look());
        field.BuffCueStop(Frozen, unit);
        Assert.Equal(usual, Look());

        string Look() => UnitView.Of(unit)!.Figure!.Materials[0].Shader;
    }

    [Theory]
    [InlineData(300000010, 1)] // haste glows
    [InlineData(300000080, 0)] // a meal flashed when it was eaten
    public void A_foe_who_was_hidden_shows_only_what_lasts(int buff, int shown)
    {
        Start();
        Drag(0, OwnHalf);
        Wait(2);
        var effects = Effects();
        KSBattleEffect.Instance!.ResumeEffectAgent(buff, UnitView.Of(Own[0]));
        Wait(0.05);
        Assert.Equal(effects + shown, Effects());

        static int Effects() => BattleSceneView.Instance!.Node.GetAllBelow<KSAutoDestoryEffect>().Count + KSBattleEffect.Instance!.Node.GetAllBelow<KSAutoDestoryEffect>().Count;
    }

    [Theory]
    [InlineData(0, "Your ambush is set")]
    [InlineData(1, "Your opponent set an ambush")]
    [InlineData(2, "{0} set an ambush")]
    public void An_ambush_is_told_as_that_of_whoever_set_it(int seat, string told)
    {
        Start("HUMAN:DEVIL:HUMAN:DEVIL");
        Battle.Views.Ambush(seat);
        Wait(0.1);
        Assert.Contains(string.Format(told, Battle.Sim.Data.Players[seat].Name), Battle.Hud.Message.Node.GetAllBelow<Label>().Select(label => label.Text));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void What_is_dark_is_closed_at_every_seat(int seat)
    {
        Start(seat: seat);
        var (grid, zone, dark) = (QXBattleGridVisual.Instance!, Battle.Control.Zone, new Dictionary<(int Goal, int X, int Y), bool>());
        for (var goal = 0; goal < 3; goal++)
        {
            Battle.Sim.Data.Goals[Battle.Control.Seat.Side] = goal;
            zone.Follow(KSGlobalEnum.CARD_DEPLOY_RULE.NORMAL);
            grid.Show(zone.Shape);
            for (var y = 0; y < Battle.Sim.Grid.Height; y++)
                for (var x = 0; x < Battle.Sim.Grid.Width; x++)
                {
                    var middle = Battle.Sim.Grid.GridToFPoint(new((byte)x, (byte)y)).ToVector3();
                    var isDark = grid.Node.Children[0].GetAllBelow<Image>().Select(image => (UiNode)image.Node)
                        .Any(area => Vector3.Transform(middle, area.FromWorld) is var place && area.LocalRect.Contains(new(place.X, place.Y)));
                    if (isDark != zone.IsClosed(x, y)) dark.Add((goal, x, y), isDark);
                }
        }
        Assert.Empty(dark);
    }

    [Fact]
    public void Once_all_is_decided_no_card_is_marked_and_the_result_is_left_once_after_it_was_shown()
    {
        Start();
        var left = 0;
        Battle.Left.Add(() => left++);
        engine.Tap(Slot(0));
        Wait(0.1);
        var marks = QXBattleGridVisual.Instance!.Node.Children[0];
        Assert.True(marks.Active);
        engine.Until(() => Battle.Sim.State == State.FINISH, limit: 600, step: 0.1);
        for (var i = 0; i < 30; i++)
        {
            engine.Tap(Flip(i % 2 == 0 ? new(360, 640) : OwnHalf));
            Wait(0.05);
            Assert.False(marks.Active);
        }
        Assert.Equal(0, left);
        Wait(4);
        var result = Scene.Find("Result")!.Get<UIBattleResult>()!;
        result.Leave();
        result.Leave();
        Assert.Equal(1, left);
    }

    private static readonly Vector2 Power = new(60, 1180);

    private static QXBattle Battle => QXBattle.Instance!;
    private static PlayerBattleCards Cards => Battle.Sim.Cards.GetPlayerCards(0);
    private static QXBattleData.Card?[] Hand => Cards.HandCards;
    private static List<KSQuorvexAI> Own => [.. Battle.Sim.Units.AliveAIs.Where(unit => unit.Side == 0 && unit.UnitType != KSGlobalEnum.UNIT_TYPE.CORE)];

    /// <summary>What is read beside a dragged card.</summary>
    private static IEnumerable<string> Told => Battle.Hud.m_PointRoot2.GetBelow<QXDeployCardInfo>()?.Node.GetAllBelow<Label>()
        .Where(label => label.Node.ToWorld.M11 > 0.1f).Select(label => label.Text) ?? [];

    private static bool PowerShines =>
        Battle.Hands.GetCardWithIndex(0, QXBattleCardSystem.RACE_CARD_INDEX)!.Node.GetAllBelow<Image>().Any(image => image.Sprite?.Name == "shapes/glow");

    private static Byte2 CellOf(KSQuorvexAI unit) => Battle.Sim.Grid.FPointToGrid(unit.Position);

    private static Vector2 Flip(Vector2 place) => place with { Y = 1280 - place.Y };

    private static Vector2 Slot(int slot) => Flip(new(182 + 149 * slot, 1130));

    /// <summary>Every card lies in its slot and shows what the battle says.</summary>
    private static void AssertTidy()
    {
        for (var slot = 0; slot < 4; slot++)
        {
            var card = Battle.Hands.GetCardWithIndex(0, slot)!;
            Assert.Equal(Hand[slot], card.Card);
            Assert.Equal((false, QXBattleCard.State.Normal), (card.Deploying, card.CurrentState));
            Assert.True(((UiNode)card.Node).Position.Length() < 1, $"card {slot} lies beside its slot");
        }
    }

    private void Start(string decks = "HUMAN:DEVIL", int seat = 0)
    {
        BattleTrial.Start(BattleOptions.Read(["--play", "--seed", "3", "--decks", decks, "--seat", $"{seat}"])!);
        engine.Until(() => QXBattle.Instance is { Hud.IsActive: true });
        Wait(1);
    }

    private void Drag(int slot, Vector2 to, double seconds = 0.3) => engine.Drag(Slot(slot), Flip(to), seconds);

    private void Wait(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 1 / 60.0)
            engine.Step(1 / 60.0);
    }
}
