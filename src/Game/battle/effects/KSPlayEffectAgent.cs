namespace Quorvex.Game;

/// <summary>Plays a sound and shows an effect.</summary>
public class KSPlayEffectAgent : KSIPlayEffectAgent
{
    [Slot] private protected POSITION_TYPE m_PositionType;
    [Slot(Optional = true)] private protected Sound? m_Audio;
    [Slot] private protected int m_AudioPlayCount = 1;
    [Slot(Optional = true)] private protected Node? m_Effect;

    /// <summary>Makes the effect as large as the unit that has it; otherwise it keeps its own size.</summary>
    [Slot] private protected bool m_FitsUnit;

    public override void Play(Component? owner, Vector3 pos)
    {
        PlayAudio(owner, pos);
        Spawn(owner, pos);
    }

    private protected KSSERecord? PlayAudio(Component? owner, Vector3 pos) =>
        KSAudioManager.Instance?.PlaySound(m_Audio, m_AudioPlayCount, EffectPlacing.Pan(m_PositionType, owner, pos));

    private protected Node? Spawn(Component? owner, Vector3 pos)
    {
        if (m_Effect is null || KSBattleEffect.Instance?.Play(m_Effect, EffectPlacing.GetEffectParent(m_PositionType, owner)) is not { } copy) return null;
        EffectPlacing.SetEffectTransform(copy, owner, pos, m_PositionType);
        if (m_FitsUnit && owner is UnitView unit)
        {
            copy.LocalScale = new(unit.Stature);
            copy.LocalPosition += new Vector3(0, unit.Hover, 0);
        }
        // Lightning and the like lead to the target.
        if (pos != default && copy.GetBelow<Particles>() is { } particles) particles.Target = EffectPlacing.Aim(pos);
        return copy;
    }
}
