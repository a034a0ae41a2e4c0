namespace Server.Tests;

using Record = (string Category, int Id, (string Name, CoreValue Value)[] Fields);

/// <summary>Three arenas, and one of everything that can be won, given or bought. Most of it is gold, which is easily counted.</summary>
internal static class SmallSheet
{
    // The first of a kind is that of arena 0.
    public const int Free = 1000, Won = 1010, Crown = 1020, Streak = 1030, Lesson = 1040, Prize = 1050, Mixed = 1060;

    public const int Common = 1, OtherCommon = 2, Limited = 3, Unborn = 4, Rare = 11, OtherRare = 12, Epic = 21, Legend = 31, LaterCommon = 41, LaterLegend = 42;
    public const int Small = 501, Large = 502, Shard = 503, LaterShard = 504;

    public static Record[] Records =>
    [
        ("ArenaConfig", 510000000, [("Arena", 0), ("Resource", 10), ("Normal", Cards(Common, OtherCommon, Limited, Unborn)), ("Rare", Cards(Rare, OtherRare)),
            ("Epic", Cards(Epic)), ("Small", Items(Small))]),
        ("ArenaConfig", 510000001, [("Arena", 1), ("Recommender", 20), ("Trophy", 100), ("Resource", 15), ("Legendary", Cards(Legend)), ("Large", Items(Large)), ("ChestID", Chests(Won + 1))]),
        ("ArenaConfig", 510000002, [("Arena", 2), ("Trophy", 200), ("Resource", 20), ("ResetTrophy", 150), ("Normal", Cards(LaterCommon)),
            ("Legendary", Cards(LaterLegend)), ("ChestID", Chests(Won + 2)), ("ChooseChestID", Chests(Won, Won + 1, Won + 2))]),
        Card(Common, 1, ("MinEvolutionID", Ids("CardEvolution", [101])), ("SpecialAbilityID", OtherCommon), ("Material1ID", Items(Small)), ("Material1Number", 2)),
        Step(101, 1, 2, 5, 4), Step(102, 2, 4, 20, 5), Step(2001, 1, 10, 0, 0), Step(2002, 2, 20, 0, 0),
        Card(OtherCommon, 1), Card(Limited, 1), Card(Unborn, 1, ("OpenDate", "2030-01-01 00:00:00")), Card(Rare, 2), Card(OtherRare, 2),
        Card(Epic, 3), Card(Legend, 4, ("CardChipID", Items(Shard))), Card(LaterCommon, 1), Card(LaterLegend, 4, ("CardChipID", Items(LaterShard))),
        ("Limit", 1, [("Target", $"Card:{Limited}")]),
        ("Item", Small, [("MaterialRarity", 1), ("Sale", 3), ("SynthesisTarget", $"Item:{Large}"), ("SynthesisCount", 3), ("SynthesisCost", 10)]),
        ("Item", Large, [("MaterialRarity", 3), ("SynthesisTarget", $"Card:{Limited}"), ("SynthesisCount", 2), ("SynthesisCost", 100)]),
        ("Item", Shard, [("MaterialRarity", 4), ("SynthesisTarget", $"Card:{Legend}")]),
        ("Item", LaterShard, [("MaterialRarity", 4), ("SynthesisTarget", $"Card:{LaterLegend}")]),

        .. Kind(Free, 0, ("Resource", "10"), ("UnlockSecs", 3600)),
        .. Kind(Won, 1, ("Resource", "20"), ("UnlockSecs", 7200), ("ADUnlockNum", 1), ("ADUnlockSecs", 600), ("ShopCostType", 2u), ("ShopCostValue", 5)),
        .. Kind(Crown, 8, ("Resource", "30")),
        .. Kind(Streak, 9, ("Resource", "40")),
        ("ChestConfig", Lesson, [("Type", 1), ("Resource", "50"), ("IsTutorial", true)]),
        ("ChestConfig", Prize, [("Type", 10), ("Resource", "100")]),
        ("ChestCycle", 601, [("Type", 1)]),
        ("ChestCycle", 602, [("Type", 1)]),
        ("FortuneWheel", 550100000, [("TicketNumber", 10), ("Probability1", 10000), ("Reward1", Chests(Prize))]),
        ("ArenaToChest", 701, [("Arena_0", Chests(Prize))]),

        Stall(1, 1, [], 801), Stall(2, 2, [], 802), Stall(3, 3, [], 803), Stall(4, 4, []), Stall(5, 5, []), Stall(6, 6, [("Arena", 1)], 806),
        Stall(7, 7, [("Days", "ShopEpicChestAvailableDays")], 807), Stall(8, 8, [("BannerPeriod", 172800)], 808), Stall(9, 10, [("BannerPeriod", 86400)], 809),
        Stall(10, 11, [], 810), Stall(11, 14, [("StartDate", "2027-02-01 00:00:00"), ("EndDate", "2027-02-15 00:00:00"), ("BannerPeriod", 172800), ("BannerContinue", 950400)], 811),
        Article(801, 2, 60, """{"Resource":1000}"""),
        Article(802, 8, 1, """{"Stone":80}"""),
        Article(803, 4, 0, $$"""{"Chest":{{Won + 1}}}"""),
        Article(806, 8, 2, $$"""{"Chest":[1,{{Won + 1}}],"Stone":200}"""),
        Article(807, 4, 0, $$"""{"Chest":{{Won + 1}}}"""),
        Article(808, 2, 10, """{"Resource":100}""", ("Times", 2), ("TimesIndex", 1)),
        Article(809, 7, 0, """{"Resource":50}""", ("Times", 1), ("TimesIndex", 2)),
        Article(810, 8, 5, """{"FirstSubscription":30}"""),
        Article(811, 1, 100, """{"Material":[502,3]}""", ("Times", 1), ("TimesIndex", 3)),
        Benefit(0, 1, 100), Benefit(1, 2, 5), Benefit(2, 3, 3600), Benefit(5, 5, 20), Benefit(6, 1, 10), Benefit(7, 2, 0),

        Gift(901, ("Resources", Money(140000001)), ("ResourcesCount", 100)),
        Gift(902, ("Chest", Chests(Won + 1)), ("ChestCount", 1)),
        Gift(903, ("Resources", Money(140000002)), ("ResourcesCount", 20)),
        .. Enumerable.Range(1001, 31).Select(day => Gift(day, ("Item", Items(Small)), ("ItemCount", 1))),
        ("Season", 1, [("StartDate", "2027-01-01 00:00:00"), ("EndDate", "2027-02-01 00:00:00")]),
        ("Season", 2, [("StartDate", "2027-02-01 00:00:00"), ("EndDate", "2027-05-01 00:00:00")]),
    ];

    /// <summary>The rules that the tests reckon with.</summary>
    public static (string Name, CoreValue Value)[] Rules =>
    [
        ("ADAvailable", true), ("MaxRewardedVideoAdCount_win", 1), ("ChestSpeedUpDiamond", 600), ("ChestDailyFreeCountMax", 2), ("ChestTrophyLimit", "{}"),
        ("ChestDailyCrownCountMax", 9), ("BattleRewardValidTimesMax", 2), ("MaxChestCount", 4), ("StreakWinProb", 1.0), ("StreakWinTTL", 3600),
        ("StreakMinTrophy", 0), ("StreakWinChestDailyMax", 5), ("StreakWinChestStart", Streak), ("ScoreCoefficient", 30.0), ("DiffCoefficient", 0.1),
        ("LoginRewardNewbie", 901), ("LoginRewardNewbieCount", 3), ("LoginRewardRepeat", 1001), ("LoginRewardRepeatCount", 31),
        ("MinEvolutionID", 2001), ("MaxEvolutionID", 2002), ("SpecialAbilityCostBase", "500,1500,5000,10000"), ("ShopCardBuyMax", "5,4,3,1"), ("ShopCardCostBase", "2,20,800,20000"), ("ShopMaterialBuyMax", "20,10,5,2"), ("ShopMaterialCostBase", "10,50,250,1000"),
        ("ShopStoneToResource1", 10.0), ("ShopEpicChestAvailableDaysMinMax", "3,3"), ("ShopArenaPackAvailableDaysMinMax", "2,2"),
    ];

    public static (string Name, CoreValue Value)[] Account =>
    [
        ("Gold", 1000), ("Diamond", 100), ("Level", 1), ("RaceWins", "[0,0,0]"), ("RaceTrophy", "[0,0,0]"),
        ("ChestList", Enumerable.Repeat(KSChestConfigDataCenter.EmptySlot, 4).ToArray()), ("ChestDailyFreeStartDate", Till.Now),
    ];

    private static CoreID[] Ids(string category, int[] numbers) => Array.ConvertAll(numbers, number => new CoreID(category, number));
    private static CoreID[] Cards(params int[] numbers) => Ids("Card", numbers);
    private static CoreID[] Items(params int[] numbers) => Ids("Item", numbers);
    private static CoreID[] Chests(params int[] numbers) => Ids("ChestConfig", numbers);
    private static CoreID[] Money(params int[] numbers) => Ids("Resources", numbers);

    private static Record Card(int number, int rarity, params (string, CoreValue)[] more) => ("Card", number, [("Rarity", rarity), .. more]);
    private static Record Step(int number, int level, int copies, int gold, int experience) =>
        ("CardEvolution", number, [("Level", level), ("Number", copies), ("Gold", gold), ("EXP", experience)]);

    private static Record Gift(int number, params (string, CoreValue)[] fields) => ("LoginRewardItem", number, fields);

    private static IEnumerable<Record> Kind(int first, int type, params (string, CoreValue)[] fields) =>
        Enumerable.Range(0, 3).Select(Record (arena) => ("ChestConfig", first + arena, [("Type", type), ("Arena", arena), .. fields]));

    private static Record Stall(int number, uint type, (string, CoreValue)[] more, params int[] articles) =>
        ("ShopConfig", number, [("Type", type), ("ShopItemID", Ids("ShopItem", articles)), .. more]);

    private static Record Article(int number, uint costType, int cost, string packs, params (string, CoreValue)[] more) =>
        ("ShopItem", number, [("CostType", costType), ("CostValue", cost), ("Packs", packs), .. more]);

    private static Record Benefit(uint content, int times, int worth) =>
        ("Subscription", (int)content + 1, [("Content", content), ("Enable", true), ("Value1", $"{times}"), ("Value2", $"{worth}")]);
}
