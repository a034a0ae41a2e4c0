namespace Quorvex.Game;

/// <summary>
/// A conversation in a window of its own: each tap leads on, also one on what the window leaves free, and the last one closes it.
/// </summary>
public sealed class UIScenarioWindow : UIGenericWindow
{
    [Slot] internal StoryBoard StoryBoard;

    private List<ScenarioBase> ScenarioList = [];
    private double touchedAt;
    private int clicks;

    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        touchedAt = Engine.Current!.TouchedAt;
        StartTask(Run());
    }

    /// <summary>Whatever takes its place was what it talked about.</summary>
    public override void OnEnterBackground()
    {
        base.OnEnterBackground();
        UIWindowManager.PopWindow(this);
    }

    /// <summary>Only a tap that comes from now on counts.</summary>
    public IEnumerator WaitForClicked()
    {
        for (var before = clicks; clicks == before;)
            yield return null;
    }

    protected override void OnFrame()
    {
        if (Engine.Current is not { Input.IsDown: false } engine || engine.TouchedAt == touchedAt)
            return;
        touchedAt = engine.TouchedAt;
        clicks++;
    }

    protected override void OnCreate() => ScenarioList = Node.GetAllBelow<ScenarioBase>();

    private IEnumerator Run()
    {
        if (isAnimating)
            yield return null;
        foreach (var entry in ScenarioList)
            yield return entry.Run(this);
        Close();
    }
}

/// <summary>A piece of a conversation.</summary>
public abstract class ScenarioBase : Component
{
    public abstract IEnumerator Run(UIScenarioWindow owner);
}

/// <summary>Somebody says something, and waits for a tap.</summary>
public sealed class ScenarioSay : ScenarioBase
{
    /// <summary>Where the bubble stands; the entry's own place unless it names another.</summary>
    [Slot(Optional = true)] private UiNode? TargetRect;

    /// <summary>The number of the text; 0 for none.</summary>
    [Slot] private int StringID;

    public override IEnumerator Run(UIScenarioWindow owner)
    {
        yield return owner.StoryBoard.Show(StringID, TargetRect ?? (UiNode)Node);
        yield return owner.WaitForClicked();
        yield return owner.StoryBoard.Hide();
    }
}

/// <summary>The speech bubble of a conversation.</summary>
public sealed class StoryBoard : Component
{
    [Slot] private UiNode StoryRect;
    [Slot] private Label ContentText;
    [Slot] private Animator BubbleAnimator;

    public IEnumerator Show(int storyId, UiNode where)
    {
        BubbleAnimator.Node.Active = true;
        if (storyId == 0)
            yield break;
        StoryRect.WorldPosition = where.WorldPosition;
        ContentText.Text = QXLocalization.Get(storyId);
        yield return Turn(true);
    }

    public IEnumerator Hide()
    {
        yield return Turn(false);
        BubbleAnimator.Node.Active = false;
    }

    private IEnumerator Turn(bool isShown)
    {
        BubbleAnimator.Set("Show", isShown);
        do
            yield return null;
        while (BubbleAnimator.InTransition || BubbleAnimator.NormalizedTime < 1);
    }
}
