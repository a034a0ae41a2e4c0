namespace Quorvex.Game;

/// <summary>One row of a plan: items that become each other, from the smallest up.</summary>
public sealed class UISynthRecipe : Component
{
    private const string Added = " <color=green>+{0:N0}</color>", Required = " <color=red>-{0:N0}</color>";

    [Slot] private ItemContent[] ItemsContent;

    /// <summary>A place in the row.</summary>
    public sealed class ItemContent
    {
        /// <summary>With the arrow that leads there.</summary>
        public Node Root = null!;
        public GoodsPicture Icon = null!;
        public Label Text = null!;

        internal SynthRecipe.Item? Data { get; set; }
    }

    /// <summary>A row that is too short shows the first.</summary>
    public void Assign(IReadOnlyList<SynthRecipe.Item> chain)
    {
        for (var i = 0; i < ItemsContent.Length; i++)
        {
            var (place, item) = (ItemsContent[i], i < chain.Count ? chain[i] : null);
            place.Root.Active = item is not null;
            place.Data = item;
            if (item is null)
                continue;
            place.Icon.Show(new CoreID(AutoGen.Item.Category, item.AssetID));
            place.Text.Text = Text.Of($"{item.PreHave:N0}{Change(Added, item.RecipeAdded)}{Change(Required, item.RecipeRequired)}");
        }
    }

    public bool HasItem(SynthRecipe.Operation operation) => Array.Exists(ItemsContent, place => place.Data?.Index == operation.SrcIndex);

    public void OnGUI_ShowItemInfo(int index)
    {
        if (ItemsContent[index].Data is { } item)
            UILobby.Instance?.ShowItemInfoWindow(item.AssetID);
    }

    private static string Change(string format, int count) => count > 0 ? Text.Format(format, count) : "";
}
