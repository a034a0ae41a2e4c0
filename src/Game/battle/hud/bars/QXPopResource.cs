namespace Quorvex.Game;

/// <summary>Crystals that somebody gets, floating up from the place where it happens.</summary>
public sealed class QXPopResource : Component
{
    [Slot] private Label m_CostText;
    [Slot] private Animator m_Animator;

    public void Show(int cost)
    {
        m_CostText.Text = cost > 0 ? $"+{cost}" : Numbers.Text(cost);
        Node.DestroyAfter(m_Animator.Length);
    }
}
