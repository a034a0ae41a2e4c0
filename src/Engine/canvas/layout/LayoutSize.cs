namespace Quorvex;

/// <summary>Tells the layout around it what size to give the node, whatever it holds.</summary>
public sealed class LayoutSize : Component
{
    private float width = -1, height = -1, grow;
    private bool ignore;

    /// <summary>Preferred width; below 0 the content decides.</summary>
    public float Width { get => width; set => Set(ref width, value); }

    /// <summary>Preferred height; below 0 the content decides.</summary>
    public float Height { get => height; set => Set(ref height, value); }

    /// <summary>Its share of the room that is left in a row or column.</summary>
    public float Grow { get => grow; set => Set(ref grow, value); }

    /// <summary>Stands outside the row, column or grid that it is in.</summary>
    public bool Ignore { get => ignore; set => Set(ref ignore, value); }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        LayoutTree.Mark(Node);
    }
}
