namespace Quorvex.Game;

/// <summary>
/// How all cards, items and currencies are presented: the asset "contentcollection" of the bundle "module/contentcollection".
/// </summary>
public sealed class QXContentCollection : DataAsset
{
    public QXCard m_DefaultCard = new();
    public QXMaterial m_DefaultMaterial = new();
    public QXCard[] m_Cards = [];
    public QXMaterial[] m_Materials = [];

    /// <summary>Shines on cards of the star signs.</summary>
    public Node? m_ContellationLegendVFX;

    /// <summary>Stands in for a card that is not here.</summary>
    public QXCard DefaultCard => m_DefaultCard;
    public QXMaterial DefaultMaterial => m_DefaultMaterial;

    public override void OnActivated() => Sort();

    public QXCard GetCard(int id) => Find(m_Cards, static card => card.ID, id) ?? m_DefaultCard;
    public QXMaterial GetMaterial(int id) => Find(m_Materials, static material => material.ID, id) ?? m_DefaultMaterial;

    public void Sort()
    {
        Array.Sort(m_Cards, (a, b) => a.ID.CompareTo(b.ID));
        Array.Sort(m_Materials, (a, b) => a.ID.CompareTo(b.ID));
    }

    private static T? Find<T>(T[] sorted, Func<T, int> idOf, int id) where T : class
    {
        var (low, high) = (0, sorted.Length - 1);
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var found = idOf(sorted[middle]);
            if (found == id) return sorted[middle];
            if (found < id) low = middle + 1;
            else high = middle - 1;
        }
        return null;
    }
}
