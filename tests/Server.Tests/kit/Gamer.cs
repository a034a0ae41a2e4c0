using AutoGen;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>A player with the whole game, in an engine without a window.</summary>
public sealed class Gamer : IDisposable
{
    private readonly RunningServer server;
    private readonly bool isPupil;

    /// <param name="lobbyPort">Leads there through a <see cref="Wire"/>.</param>
    /// <param name="device">A known one plays on with its account.</param>
    /// <param name="isPupil">Gets guides and gifts by themselves when he rests; others never have time for them.</param>
    /// <param name="waits">Until the lobby can be used. A match that still runs comes first.</param>
    /// <param name="hasServices">Links and tournaments are there, too.</param>
    public Gamer(RunningServer server, int? lobbyPort = null, string? device = null, bool isPupil = false, bool waits = true, bool hasServices = false)
    {
        (this.server, this.isPupil) = (server, isPupil);
        Client = new(server, device);
        try
        {
            Start(lobbyPort ?? server.LobbyPort, hasServices);
            if (waits) EnterLobby();
        }
        catch
        {
            // Nobody else can end it, and the tests behind need an engine of their own.
            Dispose();
            throw;
        }
    }

    public Client Client { get; }

    /// <summary>Waits until the lobby has logged in, and can be used.</summary>
    public void EnterLobby()
    {
        Client.Until(() =>
        {
            Agree();
            if (!isPupil && UILobby.Instance is { } lobby)
            {
                lobby.Leisure.Enabled = false;
                UIGuideMachine.Instance?.Remove();
            }
            return QXModuleManager.current is UILobby && QXModuleManager.Loading is { Node.Active: false };
        });
        Client.Hurry(() => Scene.Find("SplashScreen") is null);
        server.Secrets.Add(Prefs.Get(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE));
    }

    /// <summary>Closes what the game shows by itself, so that the town can be used again.</summary>
    public void TakeGifts() => Client.Until(static () =>
    {
        if (UIWindowManager.TopWindow is LoginRewardWindow or UIOpenChest or UIModifyNameWindow) UIWindowManager.TopWindow.Close();
        return UIWindowManager.Count == 0 && UILobby.Instance is { IsRevealing: false };
    });

    /// <summary>The game still has something for a player who rests.</summary>
    public static bool AreGiftsLeft => KSLoginRewardDataCenter.IsCurrentlyHasNewbieLoginReward() || KSLoginRewardDataCenter.IsCurrentlyHasRepeatLoginReward() ||
        UISeasonReward.HasReward || UISeasonReward.HasChooseReward || QXClient.Account is { StreakChest: not 0 };

    /// <summary>Opens the chest with the first card that is in none of a newcomer's decks.</summary>
    public void FindCard()
    {
        Client.Succeed(QXClient.TutorialChest(520010004));
        var chest = Client.Account.ChestList!.Select(id => ChestEntity.Resolve(id.ID)).First(chest => chest?.Template == 520010004)!;
        Client.Succeed(QXClient.UnlockChest(chest.SerialNumber, EChestUnlockMode.NormalOpen));
        TakeGifts();
    }

    /// <summary>Taps what a path of names leads to, as soon as it can be tapped.</summary>
    public void Tap(string path)
    {
        Client.Until(() => Client.Engine.Hindrance(path));
        // What still moves must not slip away between press and release.
        Client.AtOnce(() => Client.Engine.Tap(path));
    }

    /// <summary>Taps it twice at once, as impatient people do: what it does must happen once.</summary>
    public void DoubleTap(string path)
    {
        Client.Until(Hindrance);
        // Whoever taps what has just come, or still moves, means something else by it. While the lobby has other work, it takes no new one.
        Rest();
        Client.Until(Hindrance);
        var place = ((UiNode)Scene.Find(path)!).WorldRect.Center;
        Client.AtOnce(() =>
        {
            Client.Engine.Tap(place);
            Client.Skip(0.1);
            Client.Engine.Tap(place);
        });

        string? Hindrance() => Client.Engine.Hindrance(path) ?? (UILobby.Instance is { IsWorking: false } ? null : $"the lobby has no time for {path}");
    }

    /// <summary>All that the shop sells.</summary>
    public static IEnumerable<ShopArticle> Articles => Scene.Find("SHOP_WINDOW")!.GetAllBelow<UIShopItem>().Select(static item => item.Article!);

    /// <summary>Opens the question whether to buy the first thing of a stall that is left.</summary>
    public static void AskToBuy(EShopType stall) => UIShop.Instance!.Ask(Articles.First(article => article.Shop == stall && article.InStock > 0));

    /// <summary>Says yes to what is asked, and closes what was told.</summary>
    public void Agree()
    {
        if (UIMessage.Instance is { isShown: true } && Scene.Find("row/Yes") is { IsActive: true } && Scene.Find("SplashScreen") is null) Client.Engine.Tap("row/Yes");
    }

    /// <summary>Another player, whom the server knows by this name, signs in on this device.</summary>
    public void SignIn(string name)
    {
        KSDataCache.Clear([KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE]);
        QXModuleManager.SkipTutorial();
        QXClient.mSocailid = name;
        QXClient.Disconnect();
        QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.INITIAL);
        Client.Until(static () => QXModuleManager.current is not UILobby);
        EnterLobby();
    }

    /// <summary>Lets a second pass, in which whatever moves arrives.</summary>
    public void Rest()
    {
        for (var frame = 0; frame < 20; frame++)
        {
            Client.Skip(0.05);
            Client.Engine.Step();
        }
    }

    /// <summary>Asks for a window until the lobby has time for it, and waits until it takes taps.</summary>
    public T Open<T>(Action show) where T : UIGenericWindow
    {
        Client.Until(() =>
        {
            if (UIWindowManager.TopWindow is not T) show();
            return UIWindowManager.TopWindow is T { isShown: true, isAnimating: false };
        });
        return (T)UIWindowManager.TopWindow!;
    }

    public void Type(string path, string text)
    {
        Tap(path);
        Client.Engine.Type(text);
    }

    /// <summary>What the first label at or below a node says.</summary>
    public string Text(string path) => Scene.Find(path)?.GetBelow<Label>()?.Text ?? "";

    /// <summary>Finds a match, in which a computer plays the own seat.</summary>
    public QXBattle Play(MatchType type)
    {
        Client.Succeed(QXClient.MatchRequest(type));
        var battle = EnterBattle();
        PutComputer(battle);
        return battle;
    }

    /// <summary>From now on a computer plays the own seat.</summary>
    public static void PutComputer(QXBattle battle)
    {
        var own = QXBattleData.Instance.MainID;
        battle.Clock.Computers.Add(new(battle.Clock.Controls, own.Index, own.Opponent.Index, new(40, 100), 1));
    }

    public QXBattle EnterBattle()
    {
        Client.Hurry(() => QXBattle.Instance is { Sim.State: not State.WAIT_START });
        return QXBattle.Instance!;
    }

    /// <summary>The program dies in the middle of whatever it does, and saves nothing.</summary>
    public void Kill()
    {
        var files = Directory.GetFiles(Platform.DataFolder, "*.json").ToDictionary(file => file, File.ReadAllBytes);
        Dispose();
        foreach (var (file, bytes) in files)
            File.WriteAllBytes(file, bytes);
    }

    public void Dispose() => Client.Dispose();

    private void Start(int lobbyPort, bool hasServices)
    {
        QXModuleManager.Settings.LoginAddress = new("127.0.0.1", server.LoginPort) { Status = ConnectionStatus.LOGIN };
        QXModuleManager.Settings.LobbyAddress = new("127.0.0.1", lobbyPort) { Status = ConnectionStatus.LOBBY };
        QXModuleManager.Settings.ServiceAddress = hasServices ? $"http://127.0.0.1:{server.HttpPort}/" : "";
        QXModuleManager.SkipTutorial();
        Application.Start();
        // By this another device finds the same player.
        (QXClient.mSocialtype, QXClient.mSocailid) = (SocialIDType.GooglePlayService, Client.Device);
    }
}
