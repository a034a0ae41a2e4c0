namespace Quorvex.Game;

/// <summary>Tells the lobby that the player has seen the video after a match, and what for.</summary>
public sealed class QXMatchAdResult
{
    public bool Watched { get; set; }
    public List<PreviewAdReward> PreviewAdRewards { get; set; } = [];
}

/// <summary>Something that a video brings.</summary>
public sealed class PreviewAdReward
{
    public string Category { get; set; } = "";
    public int ID { get; set; }
    public int Amount { get; set; }
}
