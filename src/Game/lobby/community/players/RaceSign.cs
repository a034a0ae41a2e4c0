namespace Quorvex.Game;

/// <summary>The sign of the race that a deck belongs to.</summary>
public sealed class RaceSign : Component
{
    /// <summary>Humans, devils, fusion.</summary>
    [Slot] private Sprite[] m_RaceSprites = [];

    public void Show(int race) => Node.Get<Image>()?.Sprite = m_RaceSprites.ElementAtOrDefault(race);
}
