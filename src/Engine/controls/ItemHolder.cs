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

    /// <summary>As wide as the list or its lane unless the template says otherwise, and as high as the template or the content says.</summary>
    internal void TakeOwnSize(Vector4 margin, float lane)
    {
        var place = Root.Position;
        var size = float.IsNaN(ownSize.X) && lane > 0 ? ownSize with { X = lane } : ownSize;
        Root.Place(float.IsNaN(size.X) ? "top fill" : "top", size, new(margin.X, 0, margin.Z, 0));
        Root.Position = Root.Position with { Y = place.Y };
    }

    internal void Resize(float height) => Root.Size = Root.Size with { Y = height };
}
