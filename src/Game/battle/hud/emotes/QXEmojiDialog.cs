namespace Quorvex.Game;

/// <summary>The bubble in which a player's emotes appear. The next one takes the place of the last at once.</summary>
public sealed class QXEmojiDialog : Component
{
    [Slot] private QXEmoji m_Content;
    [Slot] private Animator m_Animator;

    public void Show(QXEmojiAsset emoji)
    {
        KSAudioManager.Instance?.PlaySound(emoji.AniAudio);
        m_Content.Assign(emoji);
        m_Animator.SetTrigger("Show");
    }
}
