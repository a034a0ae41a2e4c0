namespace Quorvex.Game;

/// <summary>Frames units of the battle and tells about them.</summary>
public sealed class TrainingUnitMarker : TrainingModule
{
    /// <summary>When a mark goes: with its unit, with the module, or never.</summary>
    public enum RemoveMethod { OnDead, OnStepFinished, None }

    [Slot] private UiNode m_3DMarkPrefab, m_MarkRoot;
    [Slot] private RemoveMethod m_RemoveMethod;

    public override IEnumerator Run()
    {
        yield return Delay();
        yield return WaitFor(() => m_Locator?.GetSingleObject() is not null);
        using var pause = PauseBattle();
        yield return m_StoryBoard?.Show(this, tweenBackground: false, blockRaycast: true);
        var found = new List<Node>();
        m_Locator?.GetMultipleObjects(found);
        var marks = Realize(found);
        using var end = new AtEnd(() =>
        {
            if (m_RemoveMethod == RemoveMethod.OnStepFinished)
                marks.ForEach(static mark => mark.Destroy());
        });
        yield return m_StoryBoard?.WaitClick();
        yield return m_StoryBoard?.Hide(this);
    }

    /// <summary>A mark for each object that can be seen.</summary>
    private List<UiNode> Realize(List<Node> units)
    {
        List<UiNode> marks = [];
        foreach (var node in units)
        {
            if (UnitMark.Create(m_MarkRoot, m_3DMarkPrefab, node) is not { } mark)
                continue;
            marks.Add(mark);
            if (m_RemoveMethod == RemoveMethod.OnDead && node.Get<UnitView>() is { } unit)
                StartTask(DestroyOnDead(mark, unit));
        }
        return marks;
    }

    private static IEnumerator DestroyOnDead(UiNode mark, UnitView unit)
    {
        while (unit.Live() is { Unit.IsDead: false })
            yield return null;
        mark.Destroy();
    }
}
