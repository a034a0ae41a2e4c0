using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>
/// Tells several views, each on its own, and keeps their mistakes out of the battle: an exception that got through would
/// end the frame half-way, on this client alone.
/// </summary>
public sealed class SafeView(IBattleLog log, params IEnumerable<IBattleView> views) : IBattleView
{
    private readonly RepeatedErrors errors = new(log);
    private IBattleView[] views = [.. views];

    /// <summary>The new one is told after the others, from the next moment on.</summary>
    public void Add(IBattleView view) => this.views = [.. this.views, view];

    public void Remove(IBattleView view) => this.views = [.. this.views.Where(other => other != view)];

    public void Rebuild(BattleSim s) => Tell(s, static (view, s) => view.Rebuild(s));
    public void FrameDone() => Tell(0, static (view, _) => view.FrameDone());
    public void PhaseChanged() => Tell(0, static (view, _) => view.PhaseChanged());
    public void Goal(int scorer, KSQuorvexAI core) => Tell((scorer, core), static (view, a) => view.Goal(a.scorer, a.core));
    public void CrystalsFull(int seat) => Tell(seat, static (view, seat) => view.CrystalsFull(seat));
    public void CrystalsGiven(int seat, FVector3 at, int n) => Tell((seat, at, n), static (view, a) => view.CrystalsGiven(a.seat, a.at, a.n));

    public void Dealt(int seat) => Tell(seat, static (view, seat) => view.Dealt(seat));
    public void CardPlayed(int seat, int slot, Card c) => Tell((seat, slot, c), static (view, a) => view.CardPlayed(a.seat, a.slot, a.c));
    public void CardTurned(int seat, int slot) => Tell((seat, slot), static (view, a) => view.CardTurned(a.seat, a.slot));
    public void Ambush(int seat) => Tell(seat, static (view, seat) => view.Ambush(seat));
    public void CardSetAside(int seat, int slot) => Tell((seat, slot), static (view, a) => view.CardSetAside(a.seat, a.slot));
    public void CostsChanged(int seat) => Tell(seat, static (view, seat) => view.CostsChanged(seat));
    public void CardSelected(int seat, int slot) => Tell((seat, slot), static (view, a) => view.CardSelected(a.seat, a.slot));
    public void HintAt(int seat, int slot, Byte2 cell) => Tell((seat, slot, cell), static (view, a) => view.HintAt(a.seat, a.slot, a.cell));
    public void HintGone(int seat, int slot) => Tell((seat, slot), static (view, a) => view.HintGone(a.seat, a.slot));
    public void Emote(int seat, int id) => Tell((seat, id), static (view, a) => view.Emote(a.seat, a.id));

    public void UnitAdded(KSQuorvexAI u) => Tell(u, static (view, u) => view.UnitAdded(u));
    public void UnitLeaving(KSQuorvexAI u) => Tell(u, static (view, u) => view.UnitLeaving(u));
    public void UnitHidden(KSQuorvexAI u) => Tell(u, static (view, u) => view.UnitHidden(u));
    public void UnitRemoved(KSQuorvexAI u) => Tell(u, static (view, u) => view.UnitRemoved(u));
    public void DeployBar(KSQuorvexAI u, FVector3 at) => Tell((u, at), static (view, a) => view.DeployBar(a.u, a.at));
    public void DeployEnded(KSQuorvexAI u) => Tell(u, static (view, u) => view.DeployEnded(u));
    public void StateEntered(KSQuorvexAI u, KSState s) => Tell((u, s), static (view, a) => view.StateEntered(a.u, a.s));
    public void Faced(KSQuorvexAI u, FVector3 direction) => Tell((u, direction), static (view, a) => view.Faced(a.u, a.direction));
    public void Hit(KSQuorvexAI u) => Tell(u, static (view, u) => view.Hit(u));
    public void Taunted(KSQuorvexAI u) => Tell(u, static (view, u) => view.Taunted(u));
    public void HealthChanged(KSQuorvexAI u) => Tell(u, static (view, u) => view.HealthChanged(u));
    public void ShieldChanged(KSQuorvexAI u, bool beat) => Tell((u, beat), static (view, a) => view.ShieldChanged(a.u, a.beat));
    public void VisibleChanged(KSQuorvexAI u) => Tell(u, static (view, u) => view.VisibleChanged(u));
    public void Frozen(KSQuorvexAI u, bool on) => Tell((u, on), static (view, a) => view.Frozen(a.u, a.on));
    public void BossMarker(KSQuorvexAI u, bool on) => Tell((u, on), static (view, a) => view.BossMarker(a.u, a.on));
    public void Seated(KSQuorvexAI rider, KSQuorvexAI vehicle, int seat) =>
        Tell((rider, vehicle, seat), static (view, a) => view.Seated(a.rider, a.vehicle, a.seat));
    public void Unseated(KSQuorvexAI rider) => Tell(rider, static (view, rider) => view.Unseated(rider));
    public void SubstituteChanged(KSQuorvexAI u) => Tell(u, static (view, u) => view.SubstituteChanged(u));
    public void FusionChanged(KSQuorvexAI u) => Tell(u, static (view, u) => view.FusionChanged(u));

    public void LogicCue(KSBehavior l, Cue moment) => Tell((l, moment), static (view, a) => view.LogicCue(a.l, a.moment));
    public void LogicCueStop(KSBehavior l) => Tell(l, static (view, l) => view.LogicCueStop(l));
    public void SkillCue(int skill, KSQuorvexAI? u, FVector3 at) => Tell((skill, u, at), static (view, a) => view.SkillCue(a.skill, a.u, a.at));
    public void BuffCue(int buff, KSQuorvexAI u, Cue moment) => Tell((buff, u, moment), static (view, a) => view.BuffCue(a.buff, a.u, a.moment));
    public void BuffCueStop(int buff, KSQuorvexAI u) => Tell((buff, u), static (view, a) => view.BuffCueStop(a.buff, a.u));

    public void ProjectileAdded(KSProjectile p) => Tell(p, static (view, p) => view.ProjectileAdded(p));
    public void ProjectileTurned(KSProjectile p) => Tell(p, static (view, p) => view.ProjectileTurned(p));
    public void ProjectileArrived(KSProjectile p) => Tell(p, static (view, p) => view.ProjectileArrived(p));
    public void ProjectileRemoved(KSProjectile p) => Tell(p, static (view, p) => view.ProjectileRemoved(p));
    public void BlockAdded(Byte2 min, Byte2 max) => Tell((min, max), static (view, a) => view.BlockAdded(a.min, a.max));
    public void BlockRemoved(Byte2 min) => Tell(min, static (view, min) => view.BlockRemoved(min));

    // The lambdas above capture nothing, so that telling allocates nothing.
    private void Tell<T>(T moment, Action<IBattleView, T> tell)
    {
        foreach (var view in this.views)
        {
            try { tell(view, moment); }
            catch (Exception error) { errors.Add(error.ToString()); }
        }
    }
}
