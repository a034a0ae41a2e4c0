namespace Quorvex.Game;

/// <summary>One kind of banner. It is off while it does not play.</summary>
public sealed class QXBattleAnimationMessage : Component
{
    [Slot(Optional = true)] private Label[] m_Text = [];
    [Slot] private ClipPlayer m_Animation;
    [Slot(Optional = true)] private Sound? m_Sound;

    public bool IsPlaying => m_Animation.IsPlaying();

    /// <param name="lines">Surplus lines are dropped, surplus labels keep what they say.</param>
    public void Play(ReadOnlySpan<string> lines)
    {
        Node.Active = true;
        for (var i = 0; i < lines.Length && i < m_Text.Length; i++)
            m_Text[i].Text = lines[i];
        m_Animation.Play();
        KSAudioManager.Instance?.PlaySound(m_Sound);
    }
}
