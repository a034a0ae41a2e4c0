namespace Quorvex.Server;

/// <summary>What somebody finds who plays for the first time: the first arena's cards in six decks, and a chest to open.</summary>
internal static class NewAccount
{
    /// <param name="arena">The player has the cards of this one and those below.</param>
    public static Player Make(World world, long now, int arena = 0)
    {
        var player = world.NewPlayer();
        var account = player.Account;
        var rules = CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>()!;
        account.PlayerName = $"Player{-player.ID}"; // until he chooses one
        account.CreateDate = (int)now;
        account.Level = 1;
        account.Gold = rules.DefaultCoin;
        account.Diamond = rules.DefaultDiamond;
        var cards = Cards(world.Changes, player, arena);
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

    private static List<AutoGen.CardEntity> Cards(Changes changes, Player player, int arena) =>
        [.. KSArenaConfigDataCenter.GetAllCardsFull().Where(entry => entry.Arena.Arena <= arena && !IsFirstPrize(entry.Card, arena)).Select(entry =>
        {
            var card = changes.Add<AutoGen.CardEntity>(player);
            (card.Template, card.Lv, card.Count) = (entry.Card.ID, 1, 0);
            return card;
        })];

    /// <summary>A newcomer's first epic card comes out of a chest.</summary>
    private static bool IsFirstPrize(CoreID card, int arena) =>
        arena == 0 && AutoGen.Card.Resolve(card.ID) is { Rarity: >= (int)KSGlobalEnum.CARD_RARITY.EPIC };

    private static IEnumerable<CoreID> Decks(Changes changes, Player player, List<AutoGen.CardEntity> cards)
    {
        for (var race = KSGlobalEnum.RACE_TYPE.HUMAN; race < KSGlobalEnum.RACE_TYPE.MAX; race++)
        {
            // Most common first, so the second deck has the rare ones.
            var fitting = cards.Where(card => Fits(card, race)).Select(card => card.ID).ToArray();
            foreach (var list in (CoreID[][])[fitting[..KSGlobalDefine.MAX_DECK_CARDS], fitting[^KSGlobalDefine.MAX_DECK_CARDS..]])
            {
                var deck = changes.Add<AutoGen.CardDeck>(player);
                (deck.Race, deck.CardList) = ((int)race, list);
                yield return deck.ID;
            }
        }
    }

    public static bool Fits(AutoGen.CardEntity entity, KSGlobalEnum.RACE_TYPE race) =>
        AutoGen.Card.Resolve(entity.Template) is { } card && KSGlobalEnum.IsCardForRace(race, (KSGlobalEnum.CARD_RACE)card.Race);
}
