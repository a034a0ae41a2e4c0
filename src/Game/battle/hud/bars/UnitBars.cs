using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// Gives units their bars. Own units show nothing while they are unhurt, others their level; cores always show all.
/// Where bars would cover each other, those farther away move up.
/// </summary>
public sealed class UnitBars(QXBattleHUD hud, BattleSim sim) : IBattleView
{
    private const int SmallSizes = 2;
    private static readonly Vector2 ShieldOffset = new(0, 20), FusionOffset = new(0, -20);

    // Above the number of its health
    private static readonly Vector2 CoreShieldOffset = new(0, 46);

    /// <summary>What bars keep between them, and the number above that of a core.</summary>
    private const float Gap = 5, NumberHeight = 26;

    /// <summary>Whoever would have to go higher stays over his unit: up there he would be taken for another's.</summary>
    private const float MostLift = 90;

    private const double GiveWayTime = .12;

    private readonly Dictionary<KSQuorvexAI, Bars> bars = [];
    private readonly List<Bars> shown = [];

    public void Rebuild(BattleSim s)
    {
        foreach (var unit in bars.Keys.ToArray())
            UnitLeaving(unit);
        foreach (var unit in s.Units.OnField.Where(unit => !unit.IsDeadOrWillDestroy))
        {
            UnitAdded(unit);
            SubstituteChanged(unit);
            HealthChanged(unit);
            ShieldChanged(unit, beat: false);
            FusionChanged(unit);
            VisibleChanged(unit);
        }
    }

    public void UnitAdded(KSQuorvexAI u)
    {
        if (UnitView.Of(u) is not { } view)
            return;
        var isCore = IsCore(u);
        var stands = isCore && u.Def.Template.Grid is not null;
        // Attackers come from the river: there a tower's bar would hide them.
        var own = new Bars { Anchor = stands && IsOwnSide(u) ? view.FootPoint : view.HPUIDummy, Stands = stands, Number = isCore ? NumberHeight : 0 };
        bars[u] = own;
        if (TemplateFor(u) is not { } template)
            return;
        own.Health = Copy(template, u);
        own.Health.Initial(own.Anchor, u.HP, u.Level);
        own.Health.SetPointLabelActive(isCore || QXBattleData.Instance.IsShowHPValue);
        own.Health.SetShowType(TellsLevel(u), isCore);
        own.Health.Node.Active = TellsLevel(u);
    }

    public void UnitLeaving(KSQuorvexAI u)
    {
        if (!bars.Remove(u, out var own))
            return;
        own.Health?.Node.Destroy();
        own.Shield?.Node.Destroy();
        own.Fusion?.Node.Destroy();
        own.Deploy?.Node.Destroy();
    }

    public void HealthChanged(KSQuorvexAI u)
    {
        if (IsCore(u) || u.HP.m_Current >= u.HP.m_Maxmal || !bars.TryGetValue(u, out var own) || own.Health is not { } bar)
            return;
        own.IsHurt = true;
        bar.SetShowType(true, true);
        bar.Node.Active = IsShown(u);
    }

    public void Hit(KSQuorvexAI u) => bars.GetValueOrDefault(u)?.Health?.PerformBeat();

    public void ShieldChanged(KSQuorvexAI u, bool beat)
    {
        if (!bars.TryGetValue(u, out var own))
            return;
        var points = u.Buffs.ShieldPoints;
        if (points <= 0)
        {
            own.Shield?.Node.Destroy();
            own.Shield = null;
            return;
        }
        if (own.Shield is null)
        {
            if (u.Def.Record.HPBarSize >= hud.m_ShieldPointBar.Length)
                return;
            own.Shield = Copy(hud.m_ShieldPointBar[u.Def.Record.HPBarSize], u);
            own.Shield.Initial(own.Anchor, points, u.HP.m_Maxmal, IsCore(u) ? CoreShieldOffset : ShieldOffset);
            own.Shield.SetPointLabelActive(IsCore(u) || QXBattleData.Instance.IsShowHPValue);
            own.Shield.Node.Active = IsShown(u);
        }
        own.Shield.ChangeValue(points, u.HP.m_Maxmal);
        if (beat)
            own.Shield.PerformBeat();
    }

    public void VisibleChanged(KSQuorvexAI u)
    {
        if (!bars.TryGetValue(u, out var own))
            return;
        var isShown = IsShown(u);
        own.Health?.Node.Active = isShown && (TellsLevel(u) || own.IsHurt);
        own.Shield?.Node.Active = isShown;
        own.Fusion?.Node.Active = isShown;
    }

    public void Seated(KSQuorvexAI rider, KSQuorvexAI vehicle, int seat) => VisibleChanged(rider);

    public void Unseated(KSQuorvexAI rider) => VisibleChanged(rider);

    /// <summary>Another unit takes its damage: its bar shows the other's health.</summary>
    public void SubstituteChanged(KSQuorvexAI u) => bars.GetValueOrDefault(u)?.Health?.ChangeTarget((u.Companions.mSubstitute ?? u).HP);

    public void FusionChanged(KSQuorvexAI u)
    {
        if (!bars.TryGetValue(u, out var own))
            return;
        if (u.Companions.FusionSPAI is null)
        {
            own.Fusion?.Node.Destroy();
            own.Fusion = null;
        }
        else if (own.Fusion is null && IsOwnSide(u) && u.Def.Record.HPBarSize < hud.m_FusionPointBar.Length)
        {
            own.Fusion = Copy(hud.m_FusionPointBar[u.Def.Record.HPBarSize], u);
            own.Fusion.Initial(own.Anchor, 0f, FusionOffset);
            own.Fusion.Node.Active = IsShown(u);
        }
    }

    public void FrameDone()
    {
        foreach (var (unit, own) in bars)
            if (own.Fusion is not null && unit.Companions.FusionSPAI is { HP.m_Maxmal: > 0 } source)
                own.Fusion.ChangeValue((float)source.Buffs.ShieldPoints / source.HP.m_Maxmal);
    }

    /// <summary>
    /// Before each picture: from near to far, every unit's bars find a free place above those before them. Kings come first, or a
    /// crowd would lift their numbers up behind a tower's.
    /// </summary>
    public void GiveWay()
    {
        shown.Clear();
        foreach (var own in bars.Values)
            if (own.Health is { IsActive: true })
                shown.Add(own);
        shown.Sort(static (a, b) => (!a.Stands, a.Number == 0, a.Health!.Place.Y).CompareTo((!b.Stands, b.Number == 0, b.Health!.Place.Y)));
        for (var i = 0; i < shown.Count; i++)
        {
            var (own, bar) = (shown[i], shown[i].Health!);
            own.Bottom = own.Stands ? bar.Place.Y : FreePlace(bar.Place, bar.Size.X, own.Height, before: i);
            if (own.Bottom > bar.Place.Y + MostLift)
                own.Bottom = bar.Place.Y;
            own.Lift = Motion.SmoothDamp(own.Lift, own.Bottom - bar.Place.Y, ref own.LiftSpeed, GiveWayTime, Clock.Delta);
            bar.Lift = own.Lift;
            own.Shield?.Lift = own.Lift;
            own.Fusion?.Lift = own.Lift;
        }
        foreach (var own in bars.Values)
            if (own.Deploy is { } bar)
                bar.Lift = FreePlace(bar.Place, bar.Size.X, bar.Size.Y, before: shown.Count) - bar.Place.Y;
    }

    /// <summary>How high something has to stand so that it covers none of the bars that have found their places before it.</summary>
    private float FreePlace(Vector2 place, float width, float height, int before)
    {
        for (var i = 0; i < before; i++)
            if (shown[i] is var other && MathF.Abs(other.Health!.Place.X - place.X) < (other.Health.Size.X + width) / 2
                && place.Y < other.Bottom + other.Height && other.Bottom < place.Y + height)
                place.Y = other.Bottom + other.Height;
        return place.Y;
    }

    /// <param name="at">The middle of the group, above which its one bar stands.</param>
    public void DeployBar(KSQuorvexAI u, FVector3 at)
    {
        if (!bars.TryGetValue(u, out var own))
            return;
        var root = hud.m_PointRoot2;
        var offset = ScreenPoint.TryFind(at.ToVector3(), root, out var middle) && ScreenPoint.TryFind(u.Position.ToVector3(), root, out var unit)
            ? middle - unit : default;
        own.Deploy = (IsOwnSide(u) ? hud.m_MyDelpoyBar : hud.m_OppDelpoyBar).Instantiate(root);
        own.Deploy.Initial(own.Anchor, u, offset);
    }

    public void DeployEnded(KSQuorvexAI u)
    {
        if (!bars.TryGetValue(u, out var own))
            return;
        own.Deploy?.Node.Destroy();
        own.Deploy = null;
    }

    private static bool IsCore(KSQuorvexAI u) => u.UnitType == KSGlobalEnum.UNIT_TYPE.CORE;

    private static bool IsShown(KSQuorvexAI u) => u.IsAIVisible && !u.Companions.isPassenger;

    private bool TellsLevel(KSQuorvexAI u) => IsCore(u) || !IsOwnSide(u);

    private bool IsOwnSide(KSQuorvexAI u) => u.Side == sim.Data.MainSide;

    /// <summary>The partner's units look different only where a player of devils must tell his own apart.</summary>
    private QXBattlePointBar? TemplateFor(KSQuorvexAI u)
    {
        var isAlly = IsOwnSide(u) && u.PlayerID != sim.Data.MainID
            && (sim.Data.LocalPlayer.Race == KSGlobalEnum.RACE_TYPE.DEVIL || sim.Data.Players[u.PlayerID.Index].Race == KSGlobalEnum.RACE_TYPE.DEVIL);
        var sizes = !IsOwnSide(u) ? hud.m_OppHPBar : isAlly ? hud.m_AllyHPBar : hud.m_MyHPBar;
        return u.Def.Record.HPBarSize < sizes.Length ? sizes[u.Def.Record.HPBarSize] : null;
    }

    private QXBattlePointBar Copy(QXBattlePointBar template, KSQuorvexAI u) =>
        template.Instantiate(u.Def.Record.HPBarSize < SmallSizes ? hud.m_PointRoot : hud.m_PointRoot2);

    private sealed class Bars
    {
        public required Node Anchor { get; init; }
        public QXBattlePointBar? Health, Shield, Fusion;
        public QXDelpoyBar? Deploy;
        public bool IsHurt;

        /// <summary>It stands on its cells, and its bars give way to nobody.</summary>
        public bool Stands { get; init; }

        /// <summary>Of the number above its bar.</summary>
        public float Number { get; init; }

        public float Bottom, Lift, LiftSpeed;
        public float Height => Health!.Size.Y + Number + Gap + (Shield is null ? 0 : ShieldOffset.Y);
    }
}
