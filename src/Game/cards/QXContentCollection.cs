namespace Quorvex.Game;

/// <summary>How all cards are presented: the asset "contentcollection" of the bundle "module/contentcollection".</summary>
public sealed class QXContentCollection : DataAsset
{
    public QXCard m_DefaultCard = new();
    public QXCard[] m_Cards = [];

    /// <summary>Stands in for a card that is not here.</summary>
    public QXCard DefaultCard => m_DefaultCard;

    public override void OnActivated() => Sort();

    public QXCard GetCard(int id)
    {
        var (low, high) = (0, m_Cards.Length - 1);
        while (low <= high)
        {
            var middle = (low + high) / 2;
            if (m_Cards[middle].ID == id) return m_Cards[middle];
            if (m_Cards[middle].ID < id) low = middle + 1;
            else high = middle - 1;
        }
        return m_DefaultCard;
    }

    public void Sort() => Array.Sort(m_Cards, (a, b) => a.ID.CompareTo(b.ID));
}
