namespace Quorvex.Game;

/// <summary>Makes a chest of the town shine, and may wait until the player has opened it.</summary>
public sealed class GuideExecutionChestOperation : GuideExecution
{
    public enum OperationType { TipAndWaitOpened, None }

    /// <summary>The kind of chest.</summary>
    public int ChestID;

    /// <summary>Stands behind it from now on.</summary>
    public Node? BackgroundAsset;
    public OperationType Operation;

    public override IEnumerator? OnStart()
    {
        if (UILobby.Instance?.ChestWindow is not { } chests || chests.GetChest(ChestID) is not { } chest)
            return null;
        if (BackgroundAsset is not null)
            chests.AddBackground(ChestID, BackgroundAsset);
        return Operation == OperationType.TipAndWaitOpened ? WaitUntilOpened(chest) : null;
    }

    private static IEnumerator WaitUntilOpened(UIChestItem chest)
    {
        using var gesture = UIGesture.CreateTouch((UiNode)chest.Node, handleEvent: false);
        yield return chest.WaitOnState(UIChestItem.ELockState.EMPTY);
    }
}

/// <summary>Points at a chest that waits for its countdown, until one runs.</summary>
public sealed class GuideExecutionChestClock : GuideExecution
{
    public int TipStringID;

    public override IEnumerator OnStart()
    {
        if (UILobby.Instance?.ChestWindow is not { } chests || chests.FindLocked(0) is not { } chest)
            yield break;
        if (UIGuideWindow.Shown is { } window)
            yield return window.ClickObject((UiNode)chest.Node, TipStringID);
        // He may look at it first, or do something else.
        yield return UIGuideMachine.Uncover();
        using var gesture = UIGesture.CreateTouch((UiNode)chest.Node, handleEvent: false);
        while (!chests.IsCounting && chest.LockState == UIChestItem.ELockState.LOCK)
            yield return null;
    }
}

/// <summary>Has the server give a tutorial chest, once in an account's life, and presents it.</summary>
public sealed class GuideExecutionChestReward : GuideExecution
{
    /// <summary>The kind of chest.</summary>
    public int ChestID;

    /// <summary>The numbers of the texts above and below it; without any it comes silently.</summary>
    public int TitleStringID, DescriptionStringID;
    public float Delay;

    public override IEnumerator OnStart()
    {
        if (QXClient.Account is not { } account || (account.TutorialRecord ?? "").Split(',').Contains($"{ChestID}"))
            yield break;
        var ask = UILobby.Ask(() => QXClient.TutorialChest(ChestID));
        yield return ask;
        if (ask.isError)
            yield break;
        if (Delay > 0)
            yield return new Seconds(Delay);
        UIGuideWindow.Instance?.MakeTop(false);
        if (TitleStringID != 0 || DescriptionStringID != 0)
        {
            yield return UILobby.ShowUntilClosed<UIChestRewardWindow>(window =>
            {
                window.Show(ChestID, TitleStringID, DescriptionStringID);
                UIGuideMachine.Introduce();
            });
        }
        UILobby.Instance?.ChestWindow?.Assign();
    }
}
