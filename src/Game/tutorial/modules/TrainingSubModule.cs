namespace Quorvex.Game;

/// <summary>Does something when the runner comes to the module that it belongs to, and when it leaves it.</summary>
public abstract class TrainingSubModule : Component
{
    public virtual void OnEnter() { }

    public virtual void OnLeave() { }
}

/// <summary>Shows objects as long as its module runs.</summary>
public sealed class TSMObjectActivity : TrainingSubModule
{
    [Slot] private Node[] m_ActiveObjects = [];

    public override void OnEnter() => Array.ForEach(m_ActiveObjects, static node => node.Active = true);

    public override void OnLeave() => Array.ForEach(m_ActiveObjects, static node => node.Active = false);
}

/// <summary>Frames units before or after its module. The frames stay.</summary>
public sealed class TSMUnitMarker : TrainingSubModule
{
    [Slot] private UiNode m_3DMarkPrefab, m_MarkRoot;
    [Slot] private TrainingObjectLocator m_Locator;
    [Slot] private bool m_MarkOnLeave;

    public override void OnEnter()
    {
        if (!m_MarkOnLeave)
            Assign();
    }

    public override void OnLeave()
    {
        if (m_MarkOnLeave)
            Assign();
    }

    private void Assign()
    {
        var found = new List<Node>();
        m_Locator.GetMultipleObjects(found);
        found.ForEach(node => UnitMark.Create(m_MarkRoot, m_3DMarkPrefab, node));
    }
}

/// <summary>Puts something behind all chests of a kind. It stays there as long as they do.</summary>
public sealed class TSMChestMarker : TrainingSubModule
{
    [Slot] private Node MarkPrefab;
    [Slot] private int ChestID;
    [Slot] private bool MarkOnLeave;

    public override void OnEnter()
    {
        if (!MarkOnLeave)
            Assign();
    }

    public override void OnLeave()
    {
        if (MarkOnLeave)
            Assign();
    }

    private void Assign() => UILobby.Instance?.ChestWindow?.AddBackground(ChestID, MarkPrefab);
}

/// <summary>Goes on with the tutorial's next step. It belongs to the last module of one.</summary>
public sealed class TSMNextStepActivity : TrainingSubModule
{
    public override void OnLeave()
    {
        if (TrainingStep.Current is not { } step)
            return;
        TrainingBehaviour.Instance?.SendOverEvent("");
        QXModuleManager.SavedTraining = step.NextStep;
        QXModuleManager.Instance?.LoadSavedTraining();
    }
}
