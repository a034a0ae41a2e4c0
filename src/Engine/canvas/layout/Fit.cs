namespace Quorvex;

/// <summary>Takes the size of the content, although a size was given. Can be switched.</summary>
public sealed class Fit : Component
{
    private bool width = true, height = true;

    public bool Width { get => width; set => Set(ref width, value); }
    public bool Height { get => height; set => Set(ref height, value); }

    protected override void OnActivated() => LayoutTree.Mark(Node);

    protected override void OnDeactivated() => LayoutTree.Mark(Node);

    private void Set(ref bool field, bool value)
    {
        field = value;
        LayoutTree.Mark(Node);
    }
}
