namespace Quorvex.Game;

/// <summary>Shows and hides the four hands of a replay of two against two.</summary>
public sealed class QXBattleHUDReview2v2 : Component
{
    private const string ShowCardPanel = "ShowCardPanel";

    [Slot] private Button[] m_Buttons = [];
    [Slot] private Animator m_Animator;

    private bool isShown;

    protected override void OnStart()
    {
        isShown = m_Animator.Get(ShowCardPanel) != 0;
        foreach (var button in m_Buttons)
            button.Click.Add(() => m_Animator.Set(ShowCardPanel, isShown = !isShown));
    }
}
