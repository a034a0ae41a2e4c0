namespace Quorvex.Game;

/// <summary>A row of things that somebody gets.</summary>
public abstract class UIBattleRewardList : Component
{
    [Slot] private UiNode m_RewardLayoutRoot;
    [Slot] private UIBattleRewardItem m_Item;

    protected bool IsEmpty => m_RewardLayoutRoot.Children.Count == 0;

    protected void Clear() => m_RewardLayoutRoot.DestroyChildren();

    protected void Add(Sprite? picture, string text) => Add(text).Show(picture);

    protected void Add(CoreID what, string text) => Add(text).Show(what);

    /// <summary>Adds currencies and items; false for all else.</summary>
    protected bool TryAddMaterial(CoreID id, int count)
    {
        if (id.Category != AutoGen.Resources.Category && id.Category != AutoGen.Item.Category) return false;
        Add(id, $"+{count}");
        return true;
    }

    private GoodsPicture Add(string text)
    {
        var item = m_Item.Instantiate(m_RewardLayoutRoot);
        item.SetLabel(null, text);
        return item.Picture;
    }
}
