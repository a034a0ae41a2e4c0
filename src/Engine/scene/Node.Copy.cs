namespace Quorvex;

public partial class Node
{
    /// <summary>A node with the same settings, but without parent, children and components.</summary>
    internal Node Shell()
    {
        var copy = (Node)MemberwiseClone();
        (copy.children, copy.components, copy.Parent, copy.scene) = ([], [], null, null);
        (copy.Id, copy.IsActive, copy.IsDestroyed, copy.isCreated) = (++lastId, false, false, false);
        return copy;
    }
}
