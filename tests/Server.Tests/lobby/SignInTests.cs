namespace Server.Tests;

/// <summary>A platform with accounts of its own brings a player to each of his devices, and takes nobody's place unasked.</summary>
public sealed class SignInTests(RunningServer server) : IDisposable
{
    public void Dispose() => Services.Games = null;

    [Theory]
    [InlineData("row/Yes")]
    [InlineData("row/No")]
    public void Whoever_signs_in_where_another_plays_is_asked(string answer)
    {
        var (games, shared) = (new Games($"{Guid.NewGuid()}"), $"{Guid.NewGuid():N}");
        Services.Games = null;
        var here = Start(shared);
        Services.Games = games;
        var signedIn = Start($"{Guid.NewGuid():N}");
        Assert.NotEqual(here, signedIn);
        Assert.Equal(signedIn, Start($"{Guid.NewGuid():N}"));
        Assert.Equal(answer == "row/Yes" ? signedIn : here, Start(shared, answer));
        Assert.Equal(answer == "row/Yes", games.IsSignedIn);
    }

    [Fact]
    public void Nothing_is_new_to_whoever_brings_his_account_to_another_device()
    {
        var name = $"{Guid.NewGuid()}";
        using var gamer = new Gamer(server);
        using var elsewhere = new Rival(server, name);
        gamer.SignIn(name);
        Assert.Equal(elsewhere.Account, gamer.Client.Account.ID.ID);
        Assert.All(gamer.Client.Account.CardBackpack!, static card => Assert.False(KSNewType.Instance!.IsNewItemFlags(card)));
    }

    /// <summary>Starts the game, and tells whose account it plays with.</summary>
    private int Start(string device, string answer = "")
    {
        using var gamer = new Gamer(server, device: device, waits: false);
        gamer.Client.Until(() =>
        {
            if (UIMessage.Instance is { isShown: true } && Scene.Find("SplashScreen") is null && Scene.Find(answer) is { IsActive: true })
                gamer.Client.Engine.Tap(answer);
            return QXClient.Account is not null;
        });
        // Else the next start would not ask the platform.
        Services.SignsInFast = false;
        Prefs.Save();
        return gamer.Client.Account.ID.ID;
    }

    private sealed class Games(string id) : IGamesService
    {
        public bool IsSignedIn { get; private set; } = true;
        public string ID => id;
        public string Name => "Odalys";

        public void SignIn(Action<bool> done) => done(IsSignedIn = true);
        public void SignOut() => IsSignedIn = false;
    }
}
