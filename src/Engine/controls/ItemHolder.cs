using System.Numerics;

namespace Quorvex;

/// <summary>A row of a <see cref="RecyclingList"/>.</summary>
public class ItemHolder
{
    private Vector2 ownSize;

    public UiNode Root { get; private set; } = null!;

    /// <summary>The item that it shows.</summary>
    public int ItemIndex { get; internal set; }

    /// <summary>How far below its place it is shown, for rows that move there.</summary>
    public float Drop { get; set; }

    /// <summary>Makes the row from a template, in the list that asks for it.</summary>
    public void Init(Node template, int item)
    {
        ItemIndex = item;
        Root = (UiNode)template.Instantiate(RecyclingList.Filling);
        ownSize = Root.Given;
        CollectViews();
    }

    /// <summary>Where derived rows find their parts.</summary>
    protected virtual void CollectViews() { }

    /// <summary>As wide as its lane unless the template says otherwise, and as high as the template or the content says.</summary>
    internal void TakeOwnSize(float lane)
    {
        var place = Root.Position;
        Root.Place("top", float.IsNaN(ownSize.X) ? ownSize with { X = lane } : ownSize, default);
        Root.Position = Root.Position with { Y = place.Y };
    }

    internal void Resize(float height) => Root.Size = Root.Size with { Y = height };
}
