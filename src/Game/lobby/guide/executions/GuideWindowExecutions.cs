namespace Quorvex.Game;

/// <summary>Opens a window of the lobby, or waits for one that the player opens.</summary>
public sealed class GuideExecutionWindowOperation : GuideExecution
{
    private const double LongestSearch = 10, TimeToFill = 0.5;

    public enum SourceType { Load, Find }

    public enum OperationType { WaitOpened, WaitClosed }

    public int TipStringID;
    public string WindowName = "";
    public SourceType Source;
    public OperationType Operation;

    public override IEnumerator OnStart()
    {
        UIGenericWindow? window = null;
        if (Source == SourceType.Find)
            yield return Find(found => window = found);
        else
        {
            var load = UIWindowManager.LoadWindowAsync<UIGenericWindow>(WindowName);
            yield return load;
            window = load.target;
        }
        if (window is null)
            yield break;
        if (!window.isShown)
        {
            window.Show();
            UIGuideMachine.Introduce();
        }
        while (window.isAnimating)
            yield return null;
        var guide = TipStringID != 0 ? UIGuideWindow.Instance : null;
        using var end = new AtEnd(() => guide?.HideTip());
        if (window.Node.Child("FRAME") is UiNode frame)
            guide?.ShowTip(frame, TipStringID);
        while (Operation == OperationType.WaitClosed && window.isDisplayed)
            yield return null;
    }

    /// <summary>Whoever opens it may still be filling it: it gets a moment to come up by itself.</summary>
    private IEnumerator Find(Action<UIGenericWindow> found)
    {
        UIGenericWindow? window = null;
        for (var left = LongestSearch; (window = UIWindowManager.FindWindow<UIGenericWindow>(WindowName)) is null; left -= Clock.Delta)
        {
            if (left < 0)
            {
                Log.Warning($"[{nameof(GuideExecutionWindowOperation)}] nobody has opened {WindowName}");
                yield break;
            }
            yield return null;
        }
        for (var left = TimeToFill; left > 0 && !window.isShown; left -= Clock.Delta)
            yield return null;
        found(window);
    }
}

/// <summary>Explains a lesson and then has it played.</summary>
public sealed class GuideExecutionTraining : GuideExecution
{
    /// <summary>At once, or with the player's next tap on one of the town's buttons.</summary>
    public enum Method { Message, MatchButton, Match2v2Button }

    public int tipStringID;

    /// <summary>The player may say no.</summary>
    public bool canSkip;
    public Method method;
    public TrainingData trainingData = new();

    public override IEnumerator OnStart()
    {
        if (tipStringID != 0)
        {
            UIGuideMachine.Introduce();
            var canRefuse = canSkip && method == Method.Message;
            var box = canRefuse ? UIMessage.Ask(tipStringID) : UIMessage.Tell(tipStringID);
            yield return box;
            if (canRefuse && !box.IsYes)
                yield break;
        }
        if (method == Method.Message)
            UILobby.Instance?.Exersise(trainingData);
        else
            UITownPage.Instance?.PlayInstead(isPairs: method == Method.Match2v2Button, trainingData);
    }
}
