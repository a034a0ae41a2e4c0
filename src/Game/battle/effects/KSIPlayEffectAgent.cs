using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// Shows or sounds something at a certain moment of whatever it stands on: a skill, a buff, a unit's behaviour, a
/// projectile, a card. Which one does what is content; the battle only tells the moments.
/// </summary>
public abstract class KSIPlayEffectAgent : Component
{
    public enum COND_TYPE { DIRECT, DOUBLE_EXTRA_TIME, EXTRA_TIME }

    [Slot] private protected Cue m_LaunchType;
    [Slot] private protected COND_TYPE m_CondType;

    /// <summary>Whether this is the moment.</summary>
    /// <param name="type">What happens now.</param>
    /// <param name="owner">To whom.</param>
    public virtual bool Check(Cue type, Component? owner) => type == m_LaunchType && m_CondType switch
    {
        COND_TYPE.DIRECT => true,
        COND_TYPE.DOUBLE_EXTRA_TIME => QXBattle.Instance?.Sim.State is State.DOUBLE or State.EXTRA,
        COND_TYPE.EXTRA_TIME => QXBattle.Instance?.Sim.State is State.EXTRA,
        _ => false,
    };

    public void CheckAndPlay(Cue type, Component? owner) => CheckAndPlay(type, owner, default);

    public virtual void CheckAndPlay(Cue type, Component? owner, Vector3 pos)
    {
        if (Check(type, owner)) Play(owner, pos);
    }

    public abstract void Play(Component? owner, Vector3 pos);

    /// <summary>Shows again what lasts, without its sound.</summary>
    public virtual void Resume(Component? owner) { }

    /// <summary>Ends what lasts.</summary>
    public virtual void Stop(Component? owner) { }
}
