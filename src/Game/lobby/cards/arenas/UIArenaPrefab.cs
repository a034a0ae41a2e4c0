namespace Quorvex.Game;

/// <summary>The sign of an arena. One that the player has just reached shines.</summary>
public sealed class UIArenaPrefab : Component
{
    [Slot] private Image m_Picture;
    [Slot] private Label m_Number;
    [Slot] private Node m_UpEffect;

    /// <summary>For a sign that is seen again, and for a new one.</summary>
    [Slot] private Sound[] _MiscAudioClip;

    public int Arena
    {
        get;
        internal set
        {
            field = value;
            m_Picture.Sprite = KSSpriteManager.GetSprite($"Arena{value}");
            m_Number.Text = $"{value}";
        }
    }

    public bool SetUpEffect { get => m_UpEffect.Active; set => m_UpEffect.Active = value; }

    public Sound? audioChip => _MiscAudioClip.ElementAtOrDefault(SetUpEffect ? 1 : 0);
}
