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

    public QXCard GetCard(int id) =>
        QXExtensions.BinarySearch(m_Cards.Length, at => m_Cards[at].ID.CompareTo(id)) is >= 0 and var at ? m_Cards[at] : m_DefaultCard;

    public QXMaterial GetMaterial(int id) =>
        QXExtensions.BinarySearch(m_Materials.Length, at => m_Materials[at].ID.CompareTo(id)) is >= 0 and var at ? m_Materials[at] : m_DefaultMaterial;

    public void Sort()
    {
        Array.Sort(m_Cards, (a, b) => a.ID.CompareTo(b.ID));
        Array.Sort(m_Materials, (a, b) => a.ID.CompareTo(b.ID));
    }
}
