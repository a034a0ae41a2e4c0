namespace Quorvex.Game;

/// <summary>A seat of a battle of two against two. It lights up when its player is there.</summary>
public sealed class UIMatchCoin : Component
{
    [Slot] private Animator m_Animator;

    public bool Display { set => m_Animator.Set("SHOW", value); }
}
