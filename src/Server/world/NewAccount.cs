namespace Quorvex.Server;

/// <summary>What somebody finds who plays for the first time: cards for a deck of each race, and a chest to open.</summary>
internal static class NewAccount
{
    private const int DecksEach = 2;

    public static Player Make(World world, long now)
    {
        var player = world.NewPlayer();
        var account = player.Account;
        var rules = CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>()!;
        account.PlayerName = $"Player{-player.ID}"; // until he chooses one
        account.CreateDate = (int)now;
        account.Level = 1;
        account.Gold = rules.DefaultCoin;
        account.Diamond = rules.DefaultDiamond;
        var cards = Cards(world.Changes, player);
        account.CardBackpack = [.. cards.Select(card => card.ID)];
        account.ItemBackpack = [];
        account.DeckList = [.. Decks(world.Changes, player, cards)];
        account.ChestList = [.. Enumerable.Repeat(KSChestConfigDataCenter.EmptySlot, rules.MaxChestCount)];
        account.ChestDailyFreeStartDate = (int)now - Math.Max(0, KSChestConfigDataCenter.GetUnlockSecs(rules.ChestDailyFreeType, account));
        (account.RaceWins, account.RaceTrophy) = ("[0,0,0]", "[0,0,0]");
        (account.ShopTimesInfo, account.ShopCards, account.ShopMaterials, account.ShopChestOffer, account.ShopArenaPack) = ("{}", "{}", "{}", "{}", "{}");
        account.AchievementRandom = "{}";
        account.GuildDonateRequestLimit = "0,0,0";
        account.LeagueSubGroup = -1;
        account.TutorialRecord = "";
        return player;
    }

    private static List<AutoGen.CardEntity> Cards(Changes changes, Player player) =>
        [.. KSArenaConfigDataCenter.Arenas.SelectMany(static arena => arena.Starters ?? []).Select(id =>
        {
            var card = changes.Add<AutoGen.CardEntity>(player);
            (card.Template, card.Lv, card.Count) = (id.ID, 1, 0);
            return card;
        })];

    private static IEnumerable<CoreID> Decks(Changes changes, Player player, List<AutoGen.CardEntity> cards)
    {
        for (var race = KSGlobalEnum.RACE_TYPE.HUMAN; race < KSGlobalEnum.RACE_TYPE.MAX; race++)
        {
            var fitting = cards.Where(card => Fits(card, race)).Select(card => card.ID).ToArray();
            for (var copy = 0; copy < DecksEach; copy++)
            {
                var deck = changes.Add<AutoGen.CardDeck>(player);
                (deck.Race, deck.CardList) = ((int)race, fitting);
                yield return deck.ID;
            }
        }
    }

    public static bool Fits(AutoGen.CardEntity entity, KSGlobalEnum.RACE_TYPE race) =>
        AutoGen.Card.Resolve(entity.Template) is { } card && KSGlobalEnum.IsCardForRace(race, (KSGlobalEnum.CARD_RACE)card.Race);
}
