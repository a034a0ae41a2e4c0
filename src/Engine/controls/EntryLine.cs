namespace Quorvex;

/// <summary>Stands at the window's lower edge while the input that has the focus lies outside the window.</summary>
internal sealed class EntryLine : Component
{
    private static Node? shown;

    public static void Follow(TextInput input)
    {
        var isOutside = !input.Node.IsDestroyed && !((UiNode)input.Node).WorldRect.Overlaps(new(0, 0, Canvas.Window.X, Canvas.Window.Y));
        if (!isOutside)
            Hide();
        else if (shown.Live() is null)
            Show(input);
    }

    public static void Hide()
    {
        shown.Live()?.Destroy();
        shown = null;
    }

    private static void Show(TextInput input)
    {
        var root = new UiNode { Name = "EntryLine" };
        root.SetParent(null);
        root.Keep();
        root.Add<EntryLine>();
        root.Add<Canvas>().Order = int.MaxValue - 1;
        var bar = Below(root, "bottom fill", 130);
        bar.Add<Image>().Sprite = Assets.Art.Sprite("panels/night");
        var field = Below(bar, "center fill", 90, margin: 20);
        field.Add<Image>().Look = input.Look.Length > 0 ? input.Look : "field";
        field.Add<EntryText>().Input = input;
        shown = root;
    }

    private static UiNode Below(UiNode parent, string at, float height, float margin = 0)
    {
        var node = new UiNode();
        node.SetParent(parent);
        node.Place(at, new(float.NaN, height), new(margin, 0, margin, 0));
        return node;
    }
}
