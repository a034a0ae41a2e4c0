namespace Quorvex.Game;

/// <summary>Shows an object of the screen in front of all that is dark, and may wait until it is tapped.</summary>
public sealed class TrainingUIMarker : TrainingModule
{
    [Slot] private UiNode MarkRoot;

    /// <summary>Only a tap on the object itself leads on.</summary>
    [Slot] private bool ClickOnObject;

    public override IEnumerator Run()
    {
        yield return Delay();
        Node? target = null;
        yield return WaitFor(() => (target = m_Locator?.GetSingleObject()) is not null);
        if (target is null || m_StoryBoard is not { } board)
            yield break;
        using var pause = PauseBattle();
        var lift = TransformRestorable.Lift<TrainingUIMarkHelper>(target, MarkRoot);
        using var end = new AtEnd(lift.RestoreAndDestroy);
        yield return board.Show(this, tweenBackground: true, blockRaycast: !ClickOnObject);
        if (ClickOnObject)
        {
            board.Gesture.ShowTouch((UiNode)target);
            yield return lift.WaitClick();
            board.Gesture.Hide();
        }
        else yield return board.WaitClick();
        yield return board.Hide(this);
    }
}
