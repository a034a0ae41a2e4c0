using AutoGen;
using Quorvex.Server;

namespace Server.Tests;

/// <summary>What the player does with his cards, by the buttons that he sees.</summary>
public sealed class CardWindowTests(RunningServer server)
{
    private const int Squire = 101210100, StarLancer = 101250100, LancerStar = 140120101, Peg = 140100102;

    [Fact]
    public void A_card_grows_and_wakes_and_one_is_made_of_stars_and_put_into_the_deck()
    {
        using var gamer = new Gamer(server, device: Equip());
        gamer.Client.Until(() => Scene.Find("SplashScreen") is null);
        var (page, account) = (UICardPage.Instance!, gamer.Client.Account);
        var lobby = UILobby.Instance!;
        lobby.GotoPage(page);
        var squire = page.FindCard(Squire)!.entityData!;
        var (level, gold, price) = (squire.Lv, account.Gold, page.FindCard(Squire)!.Evolution!.Gold);

        gamer.Open<UICardInfoWindow>(() => lobby.ShowCardInfo(page.FindCard(Squire)!, showBottomToolbar: true));
        gamer.DoubleTap("CardToolbar/Upgrade");
        gamer.DoubleTap("CARD_UPGRADE_WINDOW/Done");
        Assert.Equal((level + 1, gold - price), (squire.Lv, account.Gold));

        gamer.Client.Until(() => UIWindowManager.Count == 0);
        gamer.Open<UICardInfoWindow>(() => lobby.ShowCardInfo(page.FindCard(Squire)!, showBottomToolbar: true));
        gamer.Tap("OtherSide");
        gamer.Tap("Wake"); // the pegs for it have to be made first
        gamer.DoubleTap("ui/Synthesize");
        gamer.DoubleTap("Wake");
        gamer.Client.Until(() => squire.IsSPActivated);

        UIWindowManager.PopAllWindows();
        gamer.Client.Until(() => UIWindowManager.Count == 0);
        var stars = KSItemDataCenter.GetHoldItem(LancerStar)!.Count;
        gamer.Open<UIItemInfoWindow>(() => lobby.ShowItemInfoWindow(LancerStar));
        gamer.Tap("Make/Count/More");
        gamer.DoubleTap("Make/Synthesize");
        gamer.Client.Until(static () => UIWindowManager.TopWindow is UIShowSynthesizeWindow);
        Assert.True(page.FindCard(StarLancer)!.obtained);
        Assert.Equal(stars - Item.Resolve(LancerStar)!.SynthesisCount, KSItemDataCenter.GetHoldItem(LancerStar)!.Count);

        UIWindowManager.PopAllWindows();
        gamer.Client.Until(() => UIWindowManager.Count == 0);
        UICardDeck.Instance!.OnFocus(page.FindCard(StarLancer)!.origin!);
        gamer.DoubleTap("FocusCard/Info");
        gamer.Client.Until(() => UIWindowManager.TopWindow is UICardInfoWindow);
        UIWindowManager.PopAllWindows();
        UICardDeck.Instance.OnFocus(page.FindCard(StarLancer)!.origin!);
        gamer.DoubleTap("FocusCard/Use");
        Assert.Equal(UICardDeck.State.Using, UICardDeck.Instance.state);
        gamer.Client.Engine.Tap(((UiNode)page.Node.GetBelow<UIDeckSlot>()!.Node).WorldRect.Center);
        gamer.Client.Until(() => !lobby.IsSavingDecks);
        gamer.Client.Succeed(QXClient.GetPlayerInfo());
        Assert.Equal(page.FindCard(StarLancer)!.entityData!.ID, CardDeck.Resolve(account.DeckList![0].ID)!.CardList![0]);
    }

    [Fact]
    public void Another_race_can_be_read_about_before_it_is_chosen()
    {
        using var gamer = new Gamer(server);
        UILobby.Instance!.GotoPage(UICardPage.Instance!);
        gamer.Client.Until(() => gamer.Client.Engine.Hindrance("Devil/button"));
        gamer.Open<UICardInfoWindow>(() => gamer.Client.Engine.Tap("Devil/button"));
        Assert.Equal((int)KSGlobalEnum.RACE_TYPE.HUMAN, UICardDeck.Instance!.selectedRace);
        gamer.Tap("CardToolbar/Use");
        gamer.Client.Until(static () => UICardDeck.Instance!.selectedRace == (int)KSGlobalEnum.RACE_TYPE.DEVIL);
    }

    [Fact]
    public void A_plan_that_the_server_refuses_does_not_stay_open()
    {
        using var gamer = new Gamer(server, device: Errand.Equip(server, static account => account.Gold = 0));
        var plan = new SynthRecipe(gamer.Client.Account);
        Assert.True(plan.AddRequirement(Peg, KSItemDataCenter.GetHoldItem(Peg)!.Count + 1, addToRecipe: false));
        gamer.Open<UIQuickSynthWindow>(() => UILobby.Instance!.ShowSynthesizeWindow(plan));
        gamer.Tap("ui/Synthesize");
        gamer.Client.Until(() =>
        {
            gamer.Agree();
            return UIWindowManager.Count == 0;
        });
        Assert.True(plan.Validate());
    }

    /// <summary>A player who has plenty of everything but pegs, and gets nothing more today.</summary>
    private string Equip()
    {
        string device;
        int player;
        List<CoreObjectProxy> records;
        using (var client = Client.InLobby(server))
        {
            client.Succeed(QXClient.LoginRewardSync(true));
            client.Succeed(QXClient.LoginRewardSync(false));
            (device, player, records) = (client.Device, client.Account.ID.ID, Errand.Outfit());
            (client.Account.SeasonReward, client.Account.SeasonChooseReward, client.Account.StreakChest) = ([], [], 0);
        }
        records.OfType<ItemEntity>().First(held => held.Template == Peg).Count = 1;
        server.Kill(file =>
        {
            using var storage = new Storage(file);
            foreach (var record in records)
                storage.Put(player, record.ID, storage.Pack(record));
        });
        return device;
    }
}
