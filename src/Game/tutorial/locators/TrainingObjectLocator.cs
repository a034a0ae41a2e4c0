namespace Quorvex.Game;

/// <summary>Finds what a module is about.</summary>
public abstract class TrainingObjectLocator : Component
{
    public abstract Node? GetSingleObject();

    /// <summary>Adds all that fit to a list.</summary>
    public virtual void GetMultipleObjects(List<Node> found)
    {
        if (GetSingleObject() is { } node)
            found.Add(node);
    }
}

/// <summary>Names objects of the template.</summary>
public sealed class TrainingSceneLocator : TrainingObjectLocator
{
    [Slot] private Node[] m_SceneObjects = [];

    public override Node? GetSingleObject() => m_SceneObjects.FirstOrDefault();

    public override void GetMultipleObjects(List<Node> found) => found.AddRange(m_SceneObjects);
}
