namespace Quorvex.Game;

/// <summary>A seat of a battle of two against two. It lights up when its player is there.</summary>
public sealed class UIMatchCoin : Component
{
    [Slot] private Animator m_Animator;
    [Slot] private Portrait m_Portrait;

    public bool Display { set => m_Animator.Set("SHOW", value); }

    /// <summary>Shows a known player's face. Strangers show theirs only when the battle opens.</summary>
    public void Assign(int account) => m_Portrait.Show(account);
}
