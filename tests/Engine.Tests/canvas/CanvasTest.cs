using Quorvex;

namespace Engine.Tests;

/// <summary>A canvas in the real look, without a window.</summary>
internal static class CanvasTest
{
    public static UiNode Open()
    {
        HouseArt.Open();
        var root = new UiNode { Name = "Root" };
        root.Add<Canvas>();
        return root;
    }

    public static void Close(UiNode root) => root.Active = false;
}
