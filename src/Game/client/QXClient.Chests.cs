using AutoGen;
using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>Chests. Whatever opens one, its contents come in the same answer.</summary>
public static partial class QXClient
{
    /// <summary>Told when the answer that brings them has ended: else its end may have got lost, and they come once more.</summary>
    private static readonly Queue<SOpenChestResult> opened = [];

    private static AsyncEventSimple? aUnlockChest, aSpeedUpUnlockChest, aGetChestInfo, aTutorialChest, aStreakWinChest;

    /// <summary>What the last opened chest held.</summary>
    public static SOpenChestResult ChestResult { get; private set; } = new();

    /// <summary>Set by every opened chest, for those who wait for one.</summary>
    public static bool gotChestInfo { get; set; }

    /// <summary>Off while somebody shows the contents in another way.</summary>
    public static bool showOpenChestWindow { get; set; } = true;

    public static NetAsyncOperation UnlockChest(int chestID, EChestUnlockMode mode) =>
        Ask(ref aUnlockChest, Up.NetUnlockChest.Send(Net, chestID, mode));

    public static NetAsyncOperation SpeedUpUnlockChestSync(int chestID, EChestSpeedUpMode mode) =>
        Ask(ref aSpeedUpUnlockChest, Up.NetSpeedUpUnlockChest.Send(Net, chestID, mode));

    public static NetAsyncOperation GetChestInfo() => Ask(ref aGetChestInfo, Up.NetGetChestInfo.Send(Net));
    public static NetAsyncOperation TutorialChest(int chestID) => Ask(ref aTutorialChest, Up.NetTutorialChest.Send(Net, chestID));

    public static NetAsyncOperation OpenStreakWinChest() =>
        Ask(ref aStreakWinChest, Up.NetOpenStreakWinChest.Send(Net, Account?.StreakChest ?? 0));

    private static void NetUnlockChestAck(ErrorCode errorCode, Sync sync) => Settle(aUnlockChest, errorCode, sync);
    private static void NetSpeedUpUnlockChestAck(ErrorCode errorCode, Sync sync) => Settle(aSpeedUpUnlockChest, errorCode, sync);
    private static void NetGetChestInfoAck(ErrorCode errorCode, Sync sync) => Settle(aGetChestInfo, errorCode, sync);
    private static void NetTutorialChestAck(ErrorCode errorCode, Sync sync) => Settle(aTutorialChest, errorCode, sync);
    private static void NetOpenStreakWinChestAck(ErrorCode errorCode, Sync sync) => Settle(aStreakWinChest, errorCode, sync);

    private static void NetOpenChestAck(
        ErrorCode errorCode, int chestID, int resource, int stone, int bonus, List<List<int>> chipInfo, List<List<int>> materialInfo,
        List<List<int>> cardInfo, List<ESubscriptionContent> contents, Sync sync)
    {
        // The window counts up from here.
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_CACHE_GOLD, Account?.Gold ?? 0);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_CACHE_STONE, Account?.Diamond ?? 0);
        Tell(static view => view.ChestOpening());
        sync.sync();
        if (errorCode == ErrorCode.SUCCEED)
        {
            CoreID[] items = Account?.ItemBackpack ?? [], cards = Account?.CardBackpack ?? [];
            ChestResult = new()
            {
                ChestID = chestID,
                Resource = resource,
                Stone = stone,
                Bonus = bonus,
                ChipInfo = KSChestConfigDataCenter.ConvertInfo(items, chipInfo),
                MaterialInfo = KSChestConfigDataCenter.ConvertInfo(items, materialInfo),
                CardInfo = [.. KSChestConfigDataCenter.ConvertInfo(cards, cardInfo).OrderBy(RarityOf)],
                SubscriptionContents = contents,
            };
            gotChestInfo = true;
            if (showOpenChestWindow) opened.Enqueue(ChestResult);
        }
        // All others have an end of their own.
        if (aUnlockChest is { isWaiting: true }) Settle(aUnlockChest, errorCode);
        if (aLoginRewardReceive is { isWaiting: true }) Settle(aLoginRewardReceive, errorCode);
    }

    private static void TellOpened()
    {
        while (opened.TryDequeue(out var chest))
            Tell(view => view.ChestOpened(chest));
    }

    private static int RarityOf(List<int> entry) =>
        entry.Count > 1 && CardEntity.Resolve(entry[1]) is { } held && Card.Resolve(held.Template) is { } card ? card.Rarity : 0;

    private static void ForgetChests()
    {
        opened.Clear();
        (ChestResult, gotChestInfo, showOpenChestWindow) = (new(), false, true);
    }
}
