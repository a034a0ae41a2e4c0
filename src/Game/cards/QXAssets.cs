namespace Quorvex.Game;

/// <summary>How a card or item is presented, by its number.</summary>
public static class QXAssets
{
    private static readonly QXContentCollection Nothing = new();

    public static QXCard GetCard(int assetID) => Collection.GetCard(assetID);
    public static QXMaterial GetMaterial(int assetID) => Collection.GetMaterial(assetID);

    // Before the content is loaded everything is presented alike.
    private static QXContentCollection Collection => QXModuleManager.Assets ?? Nothing;
}
