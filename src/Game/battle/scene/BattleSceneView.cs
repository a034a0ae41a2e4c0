using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The field as it is seen: makes units and projectiles appear, move and go, and plays their effects.</summary>
public sealed class BattleSceneView : Component, IBattleView
{
    /// <summary>Seconds of the opening.</summary>
    private const double RivalCores = .3, OwnCores = .95, CorePause = .16;

    private const float AtOnce = .01f;

    [Slot] private BattleSceneVisual m_Visual;
    [Slot] private QXBattleGridVisual m_GridVisual;
    [Slot(Optional = true)] private KSIPlayEffectAgent? m_HomeCheerEffect, m_RoadCheerEffect;
    [Slot] private Node m_AIRoot, m_ProjectileRoot;

    private readonly List<UnitView> units = [];
    private readonly List<Node> ruins = [];
    private readonly List<ProjectileView> projectiles = [];

    [Only] public static BattleSceneView? Instance { get; private set; }

    public BattleSceneVisual visualScene => m_Visual;
    public BattleSceneComponent? bscom => m_Visual.bscom;
    public Camera battleCamera => m_Visual.currentCamera;

    public void CameraShake() => battleCamera.Node.Get<KSShakeEffect>()?.Shake();

    /// <summary>The spectators' stand of the home side or of the other one.</summary>
    public void Cheer(bool isHome) =>
        (isHome ? m_HomeCheerEffect : m_RoadCheerEffect)?.CheckAndPlay(Cue.FIRST_DO, isHome ? m_HomeCheerEffect : m_RoadCheerEffect);

    /// <summary>The troops of a side turn to the viewer and cheer.</summary>
    public void Celebrate(int side)
    {
        foreach (var unit in units)
            if (unit.Unit is { IsDead: false } own && own.Side == side) unit.Celebrate();
    }

    /// <param name="fraction">From 0 to 1 between the last two frames of the battle.</param>
    /// <param name="seconds">Of the battle's time since the last call.</param>
    public void Draw(float fraction, float seconds)
    {
        foreach (var unit in units)
            if (IsKing(unit)) KeepApart(unit, seconds);
        foreach (var unit in units)
            unit.Draw(fraction);
        foreach (var projectile in projectiles)
            projectile.Move(seconds);
    }

    /// <summary>Everybody who draws what stands on the field.</summary>
    public void Join(SafeView views)
    {
        views.Add(this);
        views.Add(m_GridVisual);
    }

    public void Rebuild(BattleSim s)
    {
        foreach (var view in units)
            view.Node.Destroy();
        foreach (var view in projectiles)
            view.Node.Destroy();
        foreach (var ruin in ruins)
            ruin.Destroy();
        units.Clear();
        ruins.Clear();
        projectiles.Clear();
        KSBattleEffect.Instance?.DisableBossRushEffect();
        // What lasts on the units began long ago: it is shown, but not heard.
        var audio = KSAudioManager.Instance;
        var isSilent = audio?.skipPlaySound ?? true;
        audio?.skipPlaySound = true;
        foreach (var unit in s.Units.OnField)
            Resume(unit);
        foreach (var core in s.Scene.FallenCores)
            if (LeavesRuin(core) && !s.Units.OnField.Contains(core)) ShowRuin(core);
        audio?.skipPlaySound = isSilent;
        foreach (var unit in s.Units.OnField)
            foreach (var passenger in unit.Companions.Passengers)
                Seated(passenger.Unit, unit, passenger.Seat);
        foreach (var projectile in s.Scene.Projectiles)
            ProjectileAdded(projectile);
    }

    public void FrameDone()
    {
        foreach (var unit in units)
            unit.FrameDone();
    }

    /// <summary>While the camera flies in, the cores drop into place one after another.</summary>
    public void UnitAdded(KSQuorvexAI u)
    {
        var view = Show(u);
        var isOpening = IsCore(u) && u.Sim.State == State.WAIT_START && !QXBattleData.Instance.SkipOpening;
        if (!isOpening) view.Pop();
        else view.PopLater((u.Side == u.Sim.Data.MainSide ? OwnCores : RivalCores) + CorePause * units.Count(other => other != view && other.Unit?.Side == u.Side));
    }

    public void UnitHidden(KSQuorvexAI u)
    {
        if (UnitView.Of(u) is { } view && !LeavesRuin(u)) view.Node.Active = false;
    }

    public void UnitRemoved(KSQuorvexAI u)
    {
        if (UnitView.Of(u) is not { } view) return;
        units.Remove(view);
        if (LeavesRuin(u))
        {
            ruins.Add(view.Node);
            view.Darken();
        }
        else view.Node.Destroy();
    }

    public void StateEntered(KSQuorvexAI u, KSState s)
    {
        if (s.m_StateID != KSAI.m_GlobalStateID) UnitView.Of(u)?.Enter(s);
    }

    public void Faced(KSQuorvexAI u, FVector3 direction) => UnitView.Of(u)?.Face(direction);
    public void Hit(KSQuorvexAI u) => UnitView.Of(u)?.Hit();

    public void VisibleChanged(KSQuorvexAI u)
    {
        UnitView.Of(u)?.SetVisible(u.IsAIVisible);
        if (u.Side == u.Sim.Data.MainSide) return;
        // What glows on a hidden foe would give him away.
        if (u.IsAIVisible) ResumeBuffs(u);
        else
            foreach (var buff in u.Buffs.buffList)
                KSBattleEffect.Instance?.StopPlayEffectAgent(buff.Def.ID, UnitView.Of(u));
    }

    /// <summary>What turns and hovers on it stands still, too.</summary>
    public void Frozen(KSQuorvexAI u, bool on)
    {
        foreach (var motion in UnitView.Of(u)?.Node.GetAllBelow<FixedAnimation>() ?? [])
            if (on) motion.Stop();
            else motion.Play();
    }

    public void BossMarker(KSQuorvexAI u, bool on)
    {
        if (u.PlayerID != u.Sim.Data.MainID) return;
        if (on) KSBattleEffect.Instance?.EnableBossRushEffect(u.Walk.GetLastPathPos().ToVector3());
        // His guards were sent with him, and arrive one by one.
        else if (!u.Sim.Units.OnField.Any(other => other != u && other.PlayerID == u.PlayerID && other.IsIn<KSDevilMoveLogic>()))
            KSBattleEffect.Instance?.DisableBossRushEffect();
    }

    public void Seated(KSQuorvexAI rider, KSQuorvexAI vehicle, int seat)
    {
        if (UnitView.Of(vehicle) is { } carrier) UnitView.Of(rider)?.Ride(carrier, seat);
    }

    public void Unseated(KSQuorvexAI rider) => UnitView.Of(rider)?.GetOff();

    public void LogicCue(KSBehavior l, Cue moment) => UnitView.Of(l.m_State.AI)?.Cue(l, moment);
    public void LogicCueStop(KSBehavior l) => UnitView.Of(l.m_State.AI)?.StopCue(l);

    public void SkillCue(int skill, KSQuorvexAI? u, FVector3 at)
    {
        var view = UnitView.Of(u);
        if (skill == u?.Def.HitSkill && u.Sim.Content.Skill(skill) is { ProjectileID: 0 } && KSBattleEffect.Instance?.Knows(skill) != true)
            view?.Strike();
        KSBattleEffect.Instance?.CheckPlayEffectAgent(skill, Cue.FIRST_DO, view, at.ToVector3());
    }

    public void BuffCue(int buff, KSQuorvexAI u, Cue moment)
    {
        if (IsGlowSeen(u))
            KSBattleEffect.Instance?.CheckPlayEffectAgent(buff, moment, UnitView.Of(u));
    }

    public void BuffCueStop(int buff, KSQuorvexAI u)
    {
        // One that was renewed goes on.
        if (!u.Buffs.HasBuff(buff)) KSBattleEffect.Instance?.StopPlayEffectAgent(buff, UnitView.Of(u));
    }

    public void ProjectileAdded(KSProjectile p)
    {
        if (QXBattleData.Instance.GetPrefab<ProjectileView>(p.Def.ID) is not { } template) return;
        var view = template.Instantiate(m_ProjectileRoot);
        projectiles.Add(view);
        view.Launch(p);
    }

    public void ProjectileTurned(KSProjectile p) => ViewOf(p)?.TurnBack();
    public void ProjectileArrived(KSProjectile p) => ViewOf(p)?.Arrive();

    public void ProjectileRemoved(KSProjectile p)
    {
        if (ViewOf(p) is not { } view) return;
        projectiles.Remove(view);
        view.End();
    }

    private static bool IsCore(KSQuorvexAI unit) => unit.UnitType == KSGlobalEnum.UNIT_TYPE.CORE;

    /// <summary>A core that walks.</summary>
    private static bool IsKing(UnitView view) => view.Unit is { } unit && IsCore(unit) && !LeavesRuin(unit);

    private static bool IsGlowSeen(KSQuorvexAI unit) => unit.IsAIVisible || unit.Side == unit.Sim.Data.MainSide;

    private static void ResumeBuffs(KSQuorvexAI unit)
    {
        foreach (var buff in unit.Buffs.buffList)
            if (!buff.Dissolve) KSBattleEffect.Instance?.ResumeEffectAgent(buff.Def.ID, UnitView.Of(unit));
    }

    /// <summary>Kings need little ground, or they would not fit over a bridge; their figures are far wider.</summary>
    private void KeepApart(UnitView king, float seconds)
    {
        var aside = Vector3.Zero;
        foreach (var other in units)
            if (other != king && IsKing(other)) aside += king.WayOutOf(other);
        king.StepAside(aside, seconds);
    }

    private static bool LeavesRuin(KSQuorvexAI unit) => IsCore(unit) && unit.Def.Template.Grid is not null;

    private static ProjectileView? ViewOf(KSProjectile projectile) => (projectile.Tag as ProjectileView).Live();

    private UnitView Show(KSQuorvexAI unit)
    {
        var view = QXBattleData.Instance.GetPrefab<UnitView>(unit.Def.ID) is { } template ? template.Instantiate(m_AIRoot) : StandIn();
        view.Assign(unit);
        units.Add(view);
        return view;
    }

    // What others saw happen: the state it is in, and all that lasts on it.
    private void Resume(KSQuorvexAI unit)
    {
        var view = Show(unit);
        foreach (var state in unit.States.Where(state => state == unit.CurrentState || state.m_StateID == KSAI.m_GlobalStateID))
        {
            StateEntered(unit, state);
            foreach (var logic in state.LoopLogic)
                if (logic is not KSCondLogic) view.Cue(logic, Cue.FIRST_DO);
        }
        if (unit.IsIn<KSDevilMoveLogic>()) BossMarker(unit, true);
        if (IsGlowSeen(unit)) ResumeBuffs(unit);
        if (unit.Buffs.HasBuffWithType(KSQXBuff.BUFF_EFFECT.FROZEN)) Frozen(unit, true);
        view.SetVisible(unit.IsAIVisible);
    }

    private void ShowRuin(KSQuorvexAI core)
    {
        var view = Show(core);
        view.Figure?.React("collapse", AtOnce);
        if (core.Removed) view.Darken();
    }

    /// <summary>For a unit whose template could not be loaded.</summary>
    private UnitView StandIn()
    {
        var node = new Node("?");
        node.Add<Figure>();
        node.SetParent(m_AIRoot);
        return node.Add<UnitView>();
    }
}
