namespace Quorvex.Game;

/// <summary>A service that shows videos for which players get something.</summary>
public interface IRewardedVideos
{
    /// <summary>One can be shown at once.</summary>
    bool IsReady { get; }

    /// <summary>Covers the game from now on.</summary>
    Signal Opened { get; }

    /// <summary>The game is seen again. This comes after every <see cref="Opened"/>.</summary>
    Signal Closed { get; }

    /// <summary>The player has seen enough of it.</summary>
    Signal Rewarded { get; }

    /// <summary>Gets the first one ready.</summary>
    void Initialize(string userID);

    void Show();
}
