namespace Quorvex.Game;

/// <summary>A step of a guide's script.</summary>
public abstract class GuideStatement : DataAsset
{
    private const string LogName = "Guide";

    /// <summary>The team learns when players begin with it, and when they are through.</summary>
    public bool LogOnExecute;

    /// <summary>What there is to do now, if anything.</summary>
    public IEnumerator? GetExecution() => LogOnExecute ? ExecuteWithLog() : Execute();

    protected abstract IEnumerator? Execute();

    private IEnumerator ExecuteWithLog()
    {
        if (Execute() is { } execution)
        {
            QXClient.NetRedisLog(LogName, 0, Name);
            yield return execution;
        }
        QXClient.NetRedisLog(LogName, 1, Name);
    }
}

/// <summary>Runs statements one after another.</summary>
public sealed class GuideStatementBlock : GuideStatement
{
    public List<GuideStatement> Statements = [];

    /// <summary>The lobby is covered meanwhile.</summary>
    public bool OverwriteRaycast;

    protected override IEnumerator Execute()
    {
        var wasCovered = UIGuideWindow.Instance is { isShown: true };
        if (OverwriteRaycast)
            yield return UIGuideMachine.Cover();
        for (var i = 0; i < Statements.Count; i++)
            yield return Statements[i].GetExecution();
        if (OverwriteRaycast && !wasCovered)
            yield return UIGuideMachine.Uncover();
    }
}

/// <summary>Does what a file among the guides holds.</summary>
public sealed class GuideStatementExecute : GuideStatement
{
    private const string Folder = "guide/";

    public string AssetName = "";

    protected override IEnumerator Execute()
    {
        var load = ResourceBundle.LoadAsync<GuideExecution>(Folder + AssetName);
        yield return load;
        if (load.asset is GuideExecution execution)
            yield return execution.OnStart();
        else
            Log.Warning($"[{nameof(GuideStatementExecute)}] there is no {AssetName}");
    }
}

/// <summary>Goes one way or the other, as things are at that moment.</summary>
public sealed class GuideStatementIf : GuideStatement
{
    public GuideTrigger? Trigger;
    public GuideStatement? TrueState, FalseState;

    protected override IEnumerator? Execute() => (Trigger?.TestTriggered() == true ? TrueState : FalseState)?.GetExecution();
}

/// <summary>Lets the player decide.</summary>
public sealed class GuideStatementUserBranch : GuideStatement
{
    /// <summary>The number of the question's text.</summary>
    public int StringID;
    public GuideStatement? TrueState, FalseState;

    protected override IEnumerator Execute()
    {
        UIGuideMachine.Introduce();
        var question = UIMessage.Ask(StringID);
        yield return question;
        yield return (question.IsYes ? TrueState : FalseState)?.GetExecution();
    }
}
