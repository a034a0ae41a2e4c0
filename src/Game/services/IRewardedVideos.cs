namespace Quorvex.Game;

/// <summary>A service that shows videos for which players get something.</summary>
public interface IRewardedVideos
{
    /// <summary>One can be shown at once.</summary>
    bool IsReady { get; }

    /// <param name="closed">Is told once whether the player has seen enough; also when the video could not be shown.</param>
    void Show(Action<bool> closed);
}
