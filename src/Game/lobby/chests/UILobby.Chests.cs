namespace Quorvex.Game;

/// <summary>Chests: what opens them, and the window that shows what they held.</summary>
public sealed partial class UILobby
{
    /// <summary>A refused chest may only have been a moment early: the clocks differ.</summary>
    private const int ChestTries = 2;
    private const float ChestPause = 1;

    [Slot(Optional = true)] private UIChestV2? _UIChest;

    private readonly Queue<(SOpenChestResult Chest, List<UIReward.Data> Rewards)> m_OpenedChests = new();
    private TaskHandle? m_Reveals;

    /// <summary>The slots with the player's chests.</summary>
    public UIChestV2? ChestWindow => _UIChest;

    /// <summary>Contents of chests are being shown, or are about to be.</summary>
    public bool IsRevealing => m_Reveals is { IsRunning: true };

    /// <summary>Starts the countdown of a chest.</summary>
    public bool UnlockChest(int chestID, EChestUnlockMode mode) =>
        DoWork(() => QXClient.UnlockChest(chestID, mode), ClientErrors.UnlockChest);

    /// <summary>Opens a chest, of the slots or one that comes by itself, or makes it quicker.</summary>
    /// <param name="entityID">The chest; 0 for those that stand in no slot.</param>
    public bool OpenChest(int entityID, EChestUnlockMode mode) => DoWork(Do_OpenChest(entityID, mode));

    /// <summary>Shortens a chest's wait by a video.</summary>
    public void WatchChestSpeedUpAd(int chestID) => KSADManager.Instance?.ShowAD(
        () => PostWork(Request(() => QXClient.SpeedUpUnlockChestSync(chestID, EChestSpeedUpMode.WATCHING_AD), ClientErrors.UnlockChest,
            static () => UIMessage.Tell(KSGlobalString.AD_CHEST_SPEED_UP))),
        null);

    /// <summary>Lists the chances of a chest beside an element.</summary>
    public void PopupChanceOfChest(UiNode tagTo, AutoGen.ChestConfig chestConfig) =>
        DoWork(Open<UIChanceOfChestPopupWindow>(window => window.Show(tagTo, chestConfig)));

    /// <summary>Shows what a chest held, after those that are still being shown.</summary>
    public void ShowOpenChestWindow(in SOpenChestResult result)
    {
        m_OpenedChests.Enqueue((result, RewardList.Of(result)));
        if (!IsRevealing)
            m_Reveals = StartTask(Reveal());
    }

    void IClientView.ChestOpening() => KSNewType.Instance?.RefreshCountInBackpack();

    void IClientView.ChestOpened(in SOpenChestResult result) => ShowOpenChestWindow(result);

    private IEnumerator Do_OpenChest(int entityID, EChestUnlockMode mode)
    {
        if (mode == EChestUnlockMode.PayToOpen)
        {
            var question = UIMessage.Ask(KSGlobalString.OPEN_WITH_STONE, yes: KSGlobalString.OPEN, values: [Text.Of($"{ChestWindow?.Find(entityID)?.NeedStone:N0} <sprite=1>")]);
            yield return question;
            if (!question.IsYes)
                yield break;
        }
        for (var tries = 1; ; tries++)
        {
            var ask = Ask(() => QXClient.UnlockChest(entityID, mode));
            yield return ask;
            if (!ask.isError)
                break;
            if (tries == ChestTries)
            {
                ask.IsRefused(ClientErrors.UnlockChest);
                yield break;
            }
            yield return UIMessage.Note(KSGlobalString.LOADING, ChestPause);
        }
        if (mode == EChestUnlockMode.SubscriptionSpeedUp && QXClient.Account?.ChestList?.Any(chest => chest.ID == entityID) == true)
            UIMessage.Hint(KSGlobalString.SUBSCRIPTION_CHEST_SOONER);
    }

    /// <summary>One chest after the other. It holds the slot only while the window opens, so all buttons work meanwhile.</summary>
    private IEnumerator Reveal()
    {
        while (m_OpenedChests.TryDequeue(out var opened))
        {
            while (IsWorking)
                yield return null;
            UIOpenChest? shown = null;
            DoWork(Open<UIOpenChest>(window =>
            {
                window.Show();
                window.Assign(opened.Chest, opened.Rewards);
                shown = window;
            }));
            while (IsWorking || shown is { isDisplayed: true })
                yield return null;
        }
    }
}
