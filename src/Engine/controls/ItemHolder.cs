namespace Quorvex;

/// <summary>A row of a <see cref="RecyclingList"/>.</summary>
public class ItemHolder
{
    public UiNode Root { get; private set; } = null!;

    /// <summary>The item that it shows.</summary>
    public int ItemIndex { get; internal set; }

    /// <summary>Makes the row from a template.</summary>
    public void Init(Node template, int item)
    {
        ItemIndex = item;
        Root = (UiNode)template.Instantiate();
        CollectViews();
    }

    /// <summary>Where derived rows find their parts.</summary>
    protected virtual void CollectViews() { }
}
