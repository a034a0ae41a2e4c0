using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>
/// Is told the moments of a battle, at the place in the rules where they happen. It reads what it likes and changes
/// nothing. Whatever lasts (positions, health, cool-downs) is read from the state when drawn.
/// </summary>
public interface IBattleView
{
    /// <summary>Everything may have changed: make the picture anew from the state.</summary>
    void Rebuild(BattleSim s) { }
    void FrameDone() { }
    void PhaseChanged() { }
    void Goal(int scorer, KSQuorvexAI core) { }
    void CrystalsFull(int seat) { }
    void CrystalsGiven(int seat, FVector3 at, int n) { }

    void Dealt(int seat) { }
    void CardPlayed(int seat, int slot, Card c) { }
    void CardTurned(int seat, int slot) { }
    void Ambush(int seat) { }
    void CardSetAside(int seat, int slot) { }
    void CostsChanged(int seat) { }
    void CardSelected(int seat, int slot) { }
    void HintAt(int seat, int slot, Byte2 cell) { }
    void HintGone(int seat, int slot) { }
    void Emote(int seat, int id) { }

    /// <summary>Comes before any cue of the unit.</summary>
    void UnitAdded(KSQuorvexAI u) { }
    /// <summary>Its bars go.</summary>
    void UnitLeaving(KSQuorvexAI u) { }
    /// <summary>Its model goes.</summary>
    void UnitHidden(KSQuorvexAI u) { }
    /// <summary>Nobody refers to it any more.</summary>
    void UnitRemoved(KSQuorvexAI u) { }
    void DeployBar(KSQuorvexAI u, FVector3 at) { }
    void DeployEnded(KSQuorvexAI u) { }
    void StateEntered(KSQuorvexAI u, KSState s) { }
    void Faced(KSQuorvexAI u, FVector3 direction) { }
    void Hit(KSQuorvexAI u) { }
    /// <summary>Somebody forces it to attack him.</summary>
    void Taunted(KSQuorvexAI u) { }
    void HealthChanged(KSQuorvexAI u) { }
    void ShieldChanged(KSQuorvexAI u, bool beat) { }
    void VisibleChanged(KSQuorvexAI u) { }
    void Frozen(KSQuorvexAI u, bool on) { }
    void BossMarker(KSQuorvexAI u, bool on) { }
    void Seated(KSQuorvexAI rider, KSQuorvexAI vehicle, int seat) { }
    void Unseated(KSQuorvexAI rider) { }
    void SubstituteChanged(KSQuorvexAI u) { }
    void FusionChanged(KSQuorvexAI u) { }

    void LogicCue(KSBehavior l, Cue moment) { }
    void LogicCueStop(KSBehavior l) { }
    void SkillCue(int skill, KSQuorvexAI? u, FVector3 at) { }
    void BuffCue(int buff, KSQuorvexAI u, Cue moment) { }
    void BuffCueStop(int buff, KSQuorvexAI u) { }

    void ProjectileAdded(KSProjectile p) { }
    void ProjectileTurned(KSProjectile p) { }
    void ProjectileArrived(KSProjectile p) { }
    void ProjectileRemoved(KSProjectile p) { }
    void BlockAdded(Byte2 min, Byte2 max) { }
    void BlockRemoved(Byte2 min) { }
}

public static class BattleView
{
    public static IBattleView None { get; } = new Blind();

    private sealed class Blind : IBattleView;
}
