using System.Numerics;
using AutoGen;

namespace Server.Tests;

/// <summary>A newcomer who reads nothing and only follows the pointing hand.</summary>
public sealed class FirstDayTests(RunningServer server)
{
    /// <summary>Also where texts are a third longer than here.</summary>
    [Theory]
    [InlineData("de_dd", 0)]
    [InlineData("ja_jp", 0)]
    [InlineData("en_us", 3)]
    public void The_hand_leads_from_the_first_box_through_deck_and_upgrade_to_the_first_match(string language, int longer)
    {
        using var gamer = new Gamer(server, isPupil: true);
        QXLocalization.Instance.Locale = language;
        if (longer > 0)
            foreach (var record in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.String>())
                record.en_us += $" {record.en_us[..(record.en_us.Length / longer)]}";
        QXModuleManager.SavedTraining = new() { ModuleName = "TUTORIAL_LOBBY" };
        QXModuleManager.Instance!.LoadSavedTraining();
        gamer.Client.Until(() => UILobby.Instance is { IsTraining: true, ChestWindow.Chests: [{ LockState: UIChestItem.ELockState.FINISHED }, ..] });
        gamer.Client.Hurry(static () => Scene.Find("WELCOME_WINDOW") is { IsActive: true });
        gamer.Client.Engine.Key(Key.Back);
        gamer.Rest();
        Assert.True(Scene.Find("WELCOME_WINDOW")!.IsActive);
        gamer.Client.Hurry(() =>
        {
            if (!Tap("WELCOME_WINDOW")) Tap("School/Battle");
            return QXBattle.Instance is not null;
        });
        gamer.Client.Hurry(() =>
        {
            if (!Tap("row/Yes")) Tap("Trainer/Skip");
            return UILobby.Instance is { IsTraining: false };
        });
        Assert.True(QXModuleManager.Training!.Finished);

        gamer.Client.Hurry(() =>
        {
            if (Gesture is { Node.Parent: UiNode target } && Tip() is { } bubble) Assert.False(bubble.Overlaps(target.WorldRect), target.Name);
            Follow(gamer);
            return UILobby.Instance?.IsMatching != false;
        });
        QXLocalization.Instance.Locale = QXLocalization.defaultLocale;
        Assert.Equal(["520010001", "520010004"], gamer.Client.Account.TutorialRecord.Split(',').Order());
        Assert.Contains(UICardPage.GetBackpack(), card => card.Lv == 2);
        Assert.Contains(CardDeck.Resolve(gamer.Client.Account.DeckList![0].ID)!.CardList!, id => CardEntity.Resolve(id.ID) is { } card && Card.Resolve(card.Template)!.Rarity == 3);

        bool Tap(string path)
        {
            if (QXModuleManager.Loading is not { Node.Active: false } || Scene.Find(path) is not UiNode { IsActive: true } target) return false;
            gamer.Client.Engine.Tap(target.WorldRect.Center);
            return true;
        }
    }

    /// <summary>Lives grow longer, so that each lesson is the last of one.</summary>
    [Fact]
    public void Wherever_the_game_dies_the_next_start_goes_on_and_nothing_is_given_twice()
    {
        var device = $"pupil-{Guid.NewGuid()}";
        using (var first = new Gamer(server, device: device)) first.Client.Succeed(QXClient.TutorialChest(520010001));
        for (var (life, isThrough) = (1, false); !isThrough; life++)
        {
            using var gamer = new Gamer(server, device: device, isPupil: true);
            var lessons = new HashSet<string>();
            gamer.Client.Hurry(() =>
            {
                Follow(gamer);
                lessons.Add($"{UIWindowManager.TopWindow?.GetType().Name} {Gesture?.Node.Parent?.Name} {UICardDeck.Instance?.state}");
                isThrough = UILobby.Instance?.IsMatching != false;
                return isThrough || lessons.Count > 1 + life / 3;
            });
            Assert.InRange(life, 1, 30);
            if (isThrough)
                Assert.Equal((1145, 16), (gamer.Client.Account.Gold, UICardPage.GetBackpack().Sum(card => card.Count)));
            else gamer.Kill();
        }
    }

    [Theory]
    [InlineData(0, "TUTORIAL_BATTLE")]
    [InlineData(520010001, "TUTORIAL_LOBBY")]
    [InlineData(520010004, "LOBBY")]
    public void A_new_device_goes_on_where_the_account_has_come(int chest, string module)
    {
        using var gamer = new Gamer(server);
        if (chest != 0) gamer.Client.Succeed(QXClient.TutorialChest(chest));
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_TRAINING);
        QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.INITIAL);
        gamer.Client.Until(() => QXModuleManager.current is QXInitial);
        gamer.Client.Until(() => QXModuleManager.current is not (null or QXInitial));
        Assert.Equal(module, QXModuleManager.current!.Node.Name);
    }

    [Theory]
    [InlineData("""{"ModuleName":"TUTORIAL_BATTLE","Step":1,"Finished":false}""", "TUTORIAL_BATTLE 1")]
    [InlineData("""{"ModuleName":"LOBBY","Step":0,"Finished":true}""", "LOBBY 0")]
    [InlineData("""{"ModuleName":"TUTORIAL_BATTLE","Step":77,"Finished":false}""", "TUTORIAL_BATTLE 0")]
    [InlineData("""{"ModuleName":"ATTIC","Step":0,"Finished":false}""", "TUTORIAL_BATTLE 0")]
    [InlineData("{\"Module", "TUTORIAL_BATTLE 0")]
    public void The_game_begins_where_the_player_left_the_tutorial_or_anew(string stored, string expected)
    {
        using var gamer = new Gamer(server);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_TRAINING, stored);
        QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.INITIAL);
        gamer.Client.Until(() => QXModuleManager.current is QXInitial);
        gamer.Client.Until(() => QXModuleManager.current is not (null or QXInitial));
        Assert.Equal(expected, $"{QXModuleManager.current!.Node.Name} {QXModuleManager.Training!.Step}");
    }

    /// <summary>The guide without a script.</summary>
    [Fact]
    public void Whoever_finds_his_first_epic_card_is_asked_to_use_it()
    {
        using var gamer = new Gamer(server);
        gamer.Client.Succeed(QXClient.TutorialChest(520010004));
        UILobby.Instance!.ChestWindow!.Assign();
        var guide = UILobby.Instance.Node.Add<UILobbyGuide>();
        guide.Run();
        gamer.Client.Hurry(() =>
        {
            if (UIMessage.Instance is not { isShown: true }) Follow(gamer);
            return UIMessage.Instance is { isShown: true };
        });
        gamer.Tap("row/Yes");
        gamer.Client.Hurry(() => UICardDeck.Instance!.state == UICardDeck.State.Using);
        Follow(gamer);
        gamer.Client.Hurry(() => UILobby.Instance.CurrentPage == UITownPage.Instance!.Node);
        Assert.Equal(UICardDeck.State.Normal, UICardDeck.Instance!.state);
    }

    /// <summary>Closes what only shows something, and taps where the hand points.</summary>
    internal static void Follow(Gamer gamer)
    {
        var window = UIWindowManager.TopWindow;
        if (window is LoginRewardWindow calendar) calendar.Touch();
        else if (window is UIOpenChest or UIChestRewardWindow or UICardUpgradeWindow) window.Close();
        else if (UICardDeck.Instance is { state: UICardDeck.State.Using } deck) deck.PutCard(deck.Node.GetBelow<UIDeckSlot>()!);
        else if (Hand() is { } place) gamer.Client.Engine.Tap(new Vector2(place.X, place.Y));
    }

    private static UIGesture? Gesture => QXModuleManager.current?.Node.GetBelow<UIGesture>();

    /// <summary>The speech bubble, in which all words have room.</summary>
    private static Rect? Tip()
    {
        if (UIGuideWindow.Instance?.Node.GetBelow<UIGuideTip>() is not { IsShown: true } tip) return null;
        var words = tip.Node.GetAllBelow<Label>().Single(static label => label.Wrap);
        var style = TextStyle.Of(Assets.Theme.Look(words.Look), Assets.Theme) with { Size = words.FontSize, Wrap = true };
        Assert.False(Assets.Text.Lay(words.Text, style, ((UiNode)words.Node).Size).IsCut, words.Text);
        return ((UiNode)words.Node.Parent!).WorldRect;
    }

    private static Vector3? Hand() => Gesture?.Node.WorldPosition;
}
