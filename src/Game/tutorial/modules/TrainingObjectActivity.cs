namespace Quorvex.Game;

/// <summary>Switches objects on or off.</summary>
public sealed class TrainingObjectActivity : TrainingModule
{
    [Slot] private bool m_Active;

    public override IEnumerator Run()
    {
        yield return Delay();
        var found = new List<Node>();
        m_Locator?.GetMultipleObjects(found);
        found.ForEach(node => node.Active = m_Active);
    }
}
