namespace Quorvex.Game;

/// <summary>What players call a card or a thing, each word on a plate of its own. They follow each other as the language is read.</summary>
public sealed class UITagList : Component
{
    [Slot] private UITag m_TagPrefab;

    public void Clear() => Node.DestroyChildren();

    /// <param name="text">Gets the mark of a tag where its line begins, if it has none; nothing happens without a text.</param>
    public void Add(string text)
    {
        if (text.Length == 0)
            return;
        Node.Get<LayoutGroup>()?.FromRight = QXLocalization.IsRTL;
        m_TagPrefab.Instantiate(Node).text = text.Contains('#', StringComparison.Ordinal) ? text : QXLocalization.IsRTL ? text + "#" : "#" + text;
    }
}
