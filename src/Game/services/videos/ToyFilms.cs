namespace Quorvex.Game;

/// <summary>Little plays by the toys, in place of advertisements. One that was watched is followed by a pause.</summary>
public sealed class ToyFilms : IRewardedVideos
{
    private const double FirstPause = 5, Pause = 30;

    private double readyAt = double.PositiveInfinity;
    private UIToyFilm? film;

    public bool IsReady => film is null && Clock.Real >= readyAt;

    public Signal Opened { get; } = new();
    public Signal Closed { get; } = new();
    public Signal Rewarded { get; } = new();

    public void Initialize(string userID) => readyAt = Clock.Real + FirstPause;

    /// <summary>Above the module, under the boxes that tell of a lost connection: battles have no windows.</summary>
    public void Show()
    {
        if (film is not null || QXModuleManager.Instance?.ModuleRoot is not { } stage)
            return;
        film = ResourceBundle.Load<UIToyFilm>("ToyFilm")?.Instantiate(stage);
        film?.Ended.Add(End);
        if (film is not null)
            Opened.Raise();
    }

    private void End(bool isWatched)
    {
        film = null;
        if (isWatched)
            readyAt = Clock.Real + Pause;
        Closed.Raise();
        if (isWatched)
            Rewarded.Raise();
    }
}
