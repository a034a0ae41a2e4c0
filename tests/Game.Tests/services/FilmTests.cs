using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>A film pays when it was watched to its end, and whatever happens to it, the game sounds as before.</summary>
public sealed class FilmTests : IDisposable
{
    private readonly LonelyGame game = new();
    private readonly Engine engine;
    private string followed = "";

    public FilmTests()
    {
        engine = game.Engine;
        Lookups.Account = AutoGen.Account.Resolve(1);
        engine.Until(() => KSADManager.Instance!.IsAdAvailable());
        KSAudioManager.Instance!.IsSEMute = true;
    }

    public void Dispose()
    {
        Lookups.Account = null;
        game.Dispose();
    }

    [Fact]
    public void One_that_was_watched_pays_once_and_the_next_takes_a_while()
    {
        Show();
        Show(); // a second tap
        engine.Step(0.1);
        Assert.True(KSAudioManager.Instance!.IsBGMMute);
        Watch(11.5);
        Assert.Equal("", followed);
        Watch(1);
        Assert.Equal("paid", followed);
        AssertQuiet();
        Assert.False(KSADManager.Instance!.IsAdAvailable());
        Show();
        Assert.Equal("paid skipped", followed);
        Watch(31);
        Assert.True(KSADManager.Instance.IsAdAvailable());
    }

    [Fact]
    public void Escape_closes_it_after_a_moment_and_only_that()
    {
        Show();
        Watch(1);
        engine.Key(Key.Back);
        Assert.True(KSADManager.IsShowing);
        Watch(3);
        engine.Key(Key.Back);
        engine.Step();
        AssertQuiet();
        Assert.Equal("", followed);
        Assert.Null(Scene.Find("row/Yes")); // nobody asks whether to quit
        Assert.True(KSADManager.Instance!.IsAdAvailable());
    }

    [Fact]
    public void The_game_may_start_anew_in_the_middle()
    {
        Show();
        Watch(5);
        QXModuleManager.Instance!.Restart();
        engine.Until(() => !KSADManager.IsShowing);
        AssertQuiet();
        Assert.Equal("", followed);
    }

    private void Show() => KSADManager.Instance!.ShowAD(() => followed += "paid", () => followed += " skipped");

    private void Watch(double seconds)
    {
        for (var left = seconds; left > 0; left -= 0.05)
            engine.Step(0.05);
    }

    /// <summary>Music plays, and effects are off as the player had them.</summary>
    private static void AssertQuiet()
    {
        Assert.False(KSADManager.IsShowing);
        Assert.Equal((false, true), (KSAudioManager.Instance!.IsBGMMute, KSAudioManager.Instance.IsSEMute));
    }
}
