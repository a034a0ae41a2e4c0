namespace Quorvex.Game;

/// <summary>A place for a card.</summary>
public class QXBattleCardSlot : Component
{
    [Slot] internal UiNode m_CardContent;

    /// <summary>Lights up below the chosen card.</summary>
    [Slot(Optional = true)] private Animator? m_Animator;

    private int m_OriginSiblingIndex;

    public bool highlighted { set => m_Animator?.Set("Highlight", value); }

    /// <summary>Draws the slot, and the card that is dragged out of it, above its siblings.</summary>
    public void SetTop() => Node.Index = int.MaxValue;

    public void RestoreSiblingIndex() => Node.Index = m_OriginSiblingIndex;

    protected override void OnStart() => m_OriginSiblingIndex = Node.Index;
}
