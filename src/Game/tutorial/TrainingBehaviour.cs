namespace Quorvex.Game;

/// <summary>
/// Plays the tutorial's step that the module manager names: its modules in the order in which they stand, while all input that
/// is not theirs is blocked.
/// </summary>
public abstract class TrainingBehaviour : Trainer
{
    private const string LogName = "TrainingProgress";

    /// <summary>The roots of the steps, in their order.</summary>
    [Slot] protected UiNode[] m_StepsRoot = [];

    /// <summary>Lies over the whole screen and takes what must not reach the game.</summary>
    [Slot] private Graphic m_Graph;

    private readonly List<TrainingModule> modules = [];
    private TaskHandle? story;

    private enum Progress { ModuleEnded, StepBegun, StepOver }

    /// <summary>That of the loaded module, if it belongs to the tutorial.</summary>
    [Only] public static TrainingBehaviour? Instance { get; private set; }

    public int StepCount => m_StepsRoot.Length;

    /// <summary>-1 when there is nothing to play.</summary>
    public int CurrentStepIndex =>
        QXModuleManager.Training is { Finished: false, Step: var step } && step >= 0 && step < StepCount ? step : -1;

    public UiNode? CurrentStepRoot => CurrentStepIndex is var index and >= 0 ? m_StepsRoot[index] : null;

    public bool BlockRaycast { set => m_Graph.Raycast = value; }

    /// <summary>The modules of the step that is being played.</summary>
    protected IReadOnlyList<TrainingModule> Modules => modules;

    public T? GetStep<T>(int index) where T : TrainingStep => m_StepsRoot[index].Get<T>();

    public override void Initial()
    {
        if (CurrentStepIndex is var index and >= 0)
            story = StartTask(DoStory(index, m_StepsRoot[index]));
    }

    /// <summary>Ends the step wherever it is. What its module has locked, lifted or shown is put back.</summary>
    public void Stop() => story?.Stop();

    /// <summary>Tells the server that the player is through with the step.</summary>
    public void SendOverEvent(string result)
    {
        if (CurrentStepRoot is { } root)
            SendLog(Progress.StepOver, CurrentStepIndex, Escape(root.Name), result);
    }

    protected override void OnPrepare() => BlockRaycast = false;

    private IEnumerator DoStory(int step, Node root)
    {
        BlockRaycast = true;
        SendLog(Progress.StepBegun, step, Escape(root.Name));
        modules.AddRange(root.GetAllBelow<TrainingModule>());
        using var end = new AtEnd(() =>
        {
            modules.Clear();
            BlockRaycast = false;
        });
        for (var i = 0; i < modules.Count; i++)
        {
            i = AfterJump(i);
            var module = modules[i];
            var others = module.Node.GetAllBelow<TrainingSubModule>();
            others.ForEach(static other => other.OnEnter());
            yield return module.Run();
            others.ForEach(static other => other.OnLeave());
            SendLog(Progress.ModuleEnded, step, $"{i}", Escape(module.Node.Name));
        }
    }

    /// <summary>A jump may lead back, but not to the first module.</summary>
    private int AfterJump(int index)
    {
        if (modules[index].Node.Get<TrainingStepJumper>() is not { } jumper || !jumper.IsJump())
            return index;
        var target = modules.FindIndex(module => module.Node == jumper.m_JumpToStep);
        return target > 0 ? target : index;
    }

    private static void SendLog(Progress kind, int step, string name, string detail = "")
    {
        if (!QXModuleManager.IsExerciseTraining)
            QXClient.NetRedisLog(LogName, (int)kind, Escape(QXModuleManager.current?.Node.Name ?? ""), $"{step}", name, detail);
    }

    /// <summary>Blanks part the fields of a line.</summary>
    private static string Escape(string text) => text.Replace(' ', '_');
}
