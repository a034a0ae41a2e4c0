namespace Quorvex.Game;

/// <summary>Points at an object of the lobby until the player taps it, or tells him about it.</summary>
public sealed class GuideExecutionObjectOperation : GuideExecution
{
    private const float ScrollTime = 0.15f;

    public enum OperationType { Tip, Click }

    public int TipStringID;
    public ObjectFinder Finder = new();
    public OperationType Operation;

    /// <summary>Does something more at the tap.</summary>
    public GuideEventHandler? Handler;

    /// <summary>The object may be outside of what a list shows.</summary>
    public bool ScrollTo;

    public override IEnumerator OnStart()
    {
        if (UIGuideWindow.Instance is not { } window)
            yield break;
        var target = Finder.FindSceneObject();
        if (target is not null && ScrollTo && target.GetAbove<ScrollView>() is { } view)
        {
            view.Align(target, new(0.5f), new(0.5f), ScrollTime);
            while (view.IsAnimating)
                yield return null;
        }
        // Also above the window that the lesson has opened.
        window.MakeTop(true);
        using var end = new AtEnd(() => window.MakeTop(false));
        if (target is null)
            yield return Operation == OperationType.Tip ? window.TipUntilClicked(TipStringID) : null;
        else if (Operation == OperationType.Click)
            yield return window.ClickObject(target, TipStringID, Handler);
        else
            yield return window.TipObjectUntilClicked(target, TipStringID);
    }
}

/// <summary>Marks an object with the hand alone. All else can be used.</summary>
public sealed class GuideExecutionMarkOperation : GuideExecution
{
    public ObjectFinder Finder = new();

    public override IEnumerator? OnStart() =>
        Finder.FindSceneObject() is { } target ? UIGesture.CreateTouch(target, handleEvent: true).WaitClickedAndDestroy() : null;
}

/// <summary>Brings the player to a page, or waits until he is there.</summary>
public sealed class GuideExecutionPageOperation : GuideExecution
{
    public enum OperationType { Click, Tip, Immediate, Wait }

    public OperationType Operation;
    public int TipStringID;

    /// <summary>The page's tab; the page itself for what needs no tap.</summary>
    public ObjectFinder PageToggleFinder = new();

    public override IEnumerator OnStart()
    {
        if (PageToggleFinder.FindSceneObject() is not { } target || UILobby.Instance is not { } lobby)
            yield break;
        if (Operation == OperationType.Immediate)
            lobby.GotoPage(target);
        else if (Operation == OperationType.Wait)
            while (lobby.CurrentPage != target)
                yield return null;
        else if (target.Get<Toggle>() is not { IsOn: true })
            yield return Operation == OperationType.Click && UIGuideWindow.Shown is { } window
                ? window.ClickObject(target, TipStringID)
                : PointUntilThere(target);
        do
            yield return null;
        while (lobby.PageManager.IsMoving);
    }

    /// <summary>The player may also come by a swipe or with Escape.</summary>
    private static IEnumerator PointUntilThere(UiNode tab)
    {
        using var gesture = UIGesture.CreateTouch(tab, handleEvent: false);
        while (gesture.IsActive && tab.Get<Toggle>() is not { IsOn: true })
            yield return null;
    }
}

/// <summary>Locks a control under a cover.</summary>
public sealed class GuideExecutionAssignCover : GuideExecution
{
    public ObjectFinder Finder = new();
    public UIGuideSelectableCover? CoverAsset;
    public bool Animation;

    public override IEnumerator OnStart()
    {
        if (CoverAsset is null || Finder.FindSceneObject() is not { } target)
            yield break;
        using var lift = Animation ? UIGuideWindow.Shown?.TipObject(target) : null;
        yield return CoverAsset.AssignCover(target, Animation);
    }
}

/// <summary>Opens a control that was covered.</summary>
public sealed class GuideExecutionRemoveCover : GuideExecution
{
    public ObjectFinder Finder = new();
    public bool Animation;

    public override IEnumerator OnStart()
    {
        if (Finder.FindSceneObject() is not { } target)
            yield break;
        using var lift = UIGuideWindow.Shown?.TipObject(target);
        yield return UIGuideSelectableCover.RemoveCover(target, Animation);
    }
}
