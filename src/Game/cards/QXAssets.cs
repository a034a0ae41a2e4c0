namespace Quorvex.Game;

/// <summary>Finds how cards are presented.</summary>
public static class QXAssets
{
    private static QXContentCollection? collection;

    public static QXCard GetCard(int assetID) => Collection.GetCard(assetID);

    private static QXContentCollection Collection =>
        collection ??= BattleAssets.Load<QXContentCollection>("module/contentcollection", "contentcollection") ?? new();
}
