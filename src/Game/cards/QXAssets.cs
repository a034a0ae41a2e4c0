namespace Quorvex.Game;

/// <summary>Finds how cards, items and currencies are presented.</summary>
public static class QXAssets
{
    private static readonly QXContentCollection None = new();
    private static QXContentCollection? collection;

    extension(QXModuleManager)
    {
        /// <summary>How all cards are presented; start-up loads it.</summary>
        public static QXContentCollection? Assets { get => collection; set => collection = value; }
    }

    public static QXCard GetCard(int assetID) => (collection ?? None).GetCard(assetID);
    public static QXMaterial GetMaterial(int assetID) => (collection ?? None).GetMaterial(assetID);
}
