namespace Quorvex.Game;

/// <summary>
/// Shows parts of a unit's model only in some states: a raised shield, a lit fuse. Each child is named by its states, with
/// spaces between them.
/// </summary>
public sealed class KSStateActivator : Component
{
    public void ChangeState(string state)
    {
        foreach (var part in Node.Children)
            part.Active = part.Name.Split(' ').Contains(state);
    }
}
