using AutoGen;

namespace Server.Tests;

/// <summary>The game's page in the store: players of a country see their own, and happy ones are asked for a kind word.</summary>
public sealed class StorePageTests(RunningServer server)
{
    [Fact]
    public void Whoever_has_found_treasures_is_asked_until_he_has_been_there()
    {
        using var gamer = new Gamer(server);
        Platform.Desktop = new();
        var rules = KSGameConfigDataCenter.GConfig;
        (rules.GooglePlayStorePageURL, rules.GooglePlayStorePageURL_JP_com_kestrune_quorvex) = ("https://store.example/all", "https://store.example/jp");
        var treasure = CardEntity.Resolve(gamer.Client.Account.CardBackpack![0].ID)!;
        treasure.Template = CoreObjectProxyManager.Instance.getStaticCoreObjects<Card>().First(static card => card.Rarity == (int)KSGlobalEnum.CARD_RARITY.EPIC).SerialNumber;

        Assert.True(Asks(copies: 20, "row/No"));
        Assert.False(Asks(copies: 21, ""));
        Assert.Null(Platform.Desktop.Opened);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_COUNTRY_CODE, "JP");
        Assert.True(Asks(copies: 22, "row/Yes"));
        Assert.Equal("https://store.example/jp", Platform.Desktop.Opened?.AbsoluteUri);
        Assert.False(Asks(copies: 40, ""));

        bool Asks(int copies, string answer)
        {
            treasure.Count = copies;
            gamer.Client.Until(static () => UILobby.Instance is { IsWorking: false } && UIMessage.Instance is { isShown: false });
            UILobby.Instance!.GoToStoreComment();
            var isAsked = UIMessage.Instance!.isShown;
            if (isAsked) gamer.Tap(answer);
            return isAsked;
        }
    }
}
