namespace Quorvex.Game;

/// <summary>Finds how cards, items and currencies are presented.</summary>
public static class QXAssets
{
    private static readonly QXContentCollection None = new();

    public static QXCard GetCard(int assetID) => (QXModuleManager.Assets ?? None).GetCard(assetID);
    public static QXMaterial GetMaterial(int assetID) => (QXModuleManager.Assets ?? None).GetMaterial(assetID);
}
