using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>
/// Keeps the mistakes of a view out of the battle: an exception that got through would end the frame half-way, on this
/// client alone.
/// </summary>
public sealed class SafeView(IBattleView view, IBattleLog log) : IBattleView
{
    private readonly RepeatedErrors _errors = new(log);

    public void Rebuild(BattleSim s) { try { view.Rebuild(s); } catch (Exception e) { Report(e); } }
    public void FrameDone() { try { view.FrameDone(); } catch (Exception e) { Report(e); } }
    public void PhaseChanged() { try { view.PhaseChanged(); } catch (Exception e) { Report(e); } }
    public void Goal(int scorer, KSQuorvexAI core) { try { view.Goal(scorer, core); } catch (Exception e) { Report(e); } }
    public void CrystalsFull(int seat) { try { view.CrystalsFull(seat); } catch (Exception e) { Report(e); } }
    public void CrystalsGiven(int seat, FVector3 at, int n) { try { view.CrystalsGiven(seat, at, n); } catch (Exception e) { Report(e); } }
    public void Dealt(int seat) { try { view.Dealt(seat); } catch (Exception e) { Report(e); } }
    public void CardPlayed(int seat, int slot, Card c) { try { view.CardPlayed(seat, slot, c); } catch (Exception e) { Report(e); } }
    public void CardTurned(int seat, int slot) { try { view.CardTurned(seat, slot); } catch (Exception e) { Report(e); } }
    public void Ambush(int seat) { try { view.Ambush(seat); } catch (Exception e) { Report(e); } }
    public void CardSetAside(int seat, int slot) { try { view.CardSetAside(seat, slot); } catch (Exception e) { Report(e); } }
    public void CostsChanged(int seat) { try { view.CostsChanged(seat); } catch (Exception e) { Report(e); } }
    public void CardSelected(int seat, int slot) { try { view.CardSelected(seat, slot); } catch (Exception e) { Report(e); } }
    public void HintAt(int seat, int slot, Byte2 cell) { try { view.HintAt(seat, slot, cell); } catch (Exception e) { Report(e); } }
    public void HintGone(int seat, int slot) { try { view.HintGone(seat, slot); } catch (Exception e) { Report(e); } }
    public void Emote(int seat, int id) { try { view.Emote(seat, id); } catch (Exception e) { Report(e); } }
    public void UnitAdded(KSQuorvexAI u) { try { view.UnitAdded(u); } catch (Exception e) { Report(e); } }
    public void UnitLeaving(KSQuorvexAI u) { try { view.UnitLeaving(u); } catch (Exception e) { Report(e); } }
    public void UnitHidden(KSQuorvexAI u) { try { view.UnitHidden(u); } catch (Exception e) { Report(e); } }
    public void UnitRemoved(KSQuorvexAI u) { try { view.UnitRemoved(u); } catch (Exception e) { Report(e); } }
    public void DeployBar(KSQuorvexAI u, FVector3 at) { try { view.DeployBar(u, at); } catch (Exception e) { Report(e); } }
    public void DeployEnded(KSQuorvexAI u) { try { view.DeployEnded(u); } catch (Exception e) { Report(e); } }
    public void StateEntered(KSQuorvexAI u, KSState s) { try { view.StateEntered(u, s); } catch (Exception e) { Report(e); } }
    public void Faced(KSQuorvexAI u, FVector3 direction) { try { view.Faced(u, direction); } catch (Exception e) { Report(e); } }
    public void Hit(KSQuorvexAI u) { try { view.Hit(u); } catch (Exception e) { Report(e); } }
    public void Taunted(KSQuorvexAI u) { try { view.Taunted(u); } catch (Exception e) { Report(e); } }
    public void HealthChanged(KSQuorvexAI u) { try { view.HealthChanged(u); } catch (Exception e) { Report(e); } }
    public void ShieldChanged(KSQuorvexAI u, bool beat) { try { view.ShieldChanged(u, beat); } catch (Exception e) { Report(e); } }
    public void VisibleChanged(KSQuorvexAI u) { try { view.VisibleChanged(u); } catch (Exception e) { Report(e); } }
    public void Frozen(KSQuorvexAI u, bool on) { try { view.Frozen(u, on); } catch (Exception e) { Report(e); } }
    public void BossMarker(KSQuorvexAI u, bool on) { try { view.BossMarker(u, on); } catch (Exception e) { Report(e); } }
    public void Seated(KSQuorvexAI rider, KSQuorvexAI vehicle, int seat) { try { view.Seated(rider, vehicle, seat); } catch (Exception e) { Report(e); } }
    public void Unseated(KSQuorvexAI rider) { try { view.Unseated(rider); } catch (Exception e) { Report(e); } }
    public void SubstituteChanged(KSQuorvexAI u) { try { view.SubstituteChanged(u); } catch (Exception e) { Report(e); } }
    public void FusionChanged(KSQuorvexAI u) { try { view.FusionChanged(u); } catch (Exception e) { Report(e); } }
    public void LogicCue(KSBehavior l, Cue moment) { try { view.LogicCue(l, moment); } catch (Exception e) { Report(e); } }
    public void LogicCueStop(KSBehavior l) { try { view.LogicCueStop(l); } catch (Exception e) { Report(e); } }
    public void SkillCue(int skill, KSQuorvexAI? u, FVector3 at) { try { view.SkillCue(skill, u, at); } catch (Exception e) { Report(e); } }
    public void BuffCue(int buff, KSQuorvexAI u, Cue moment) { try { view.BuffCue(buff, u, moment); } catch (Exception e) { Report(e); } }
    public void BuffCueStop(int buff, KSQuorvexAI u) { try { view.BuffCueStop(buff, u); } catch (Exception e) { Report(e); } }
    public void ProjectileAdded(KSProjectile p) { try { view.ProjectileAdded(p); } catch (Exception e) { Report(e); } }
    public void ProjectileTurned(KSProjectile p) { try { view.ProjectileTurned(p); } catch (Exception e) { Report(e); } }
    public void ProjectileArrived(KSProjectile p) { try { view.ProjectileArrived(p); } catch (Exception e) { Report(e); } }
    public void ProjectileRemoved(KSProjectile p) { try { view.ProjectileRemoved(p); } catch (Exception e) { Report(e); } }
    public void BlockAdded(Byte2 min, Byte2 max) { try { view.BlockAdded(min, max); } catch (Exception e) { Report(e); } }
    public void BlockRemoved(Byte2 min) { try { view.BlockRemoved(min); } catch (Exception e) { Report(e); } }

    private void Report(Exception error) => _errors.Add(error.ToString());
}
