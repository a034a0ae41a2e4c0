namespace Quorvex.Game;

/// <summary>Wins in a row: as long as the sign counts down, the next one brings a chest.</summary>
public sealed partial class UITownPage
{
    [Slot] private Button m_CoolDownRoot;
    [Slot] private Label m_Cooldown;
    [Slot] private Image m_ChestImage;

    /// <summary>Lights the button of the battle.</summary>
    [Slot] private Node m_MatchButtonVFX;

    /// <param name="expireTime">Its end, in seconds since 1970.</param>
    /// <param name="type">The kind of chest that can be won.</param>
    public void ShowCountdown(double expireTime, int type)
    {
        m_CoolDownRoot.Node.Active = true;
        m_ChestImage.Sprite = KSGameTools.Chest2Sprite(type);
        (m_Cooldown.Node.Get<UICountdown>() ?? m_Cooldown.Node.Add<UICountdown>()).Run(
            DateTime.UnixEpoch.AddSeconds(expireTime), HideCountdown,
            static left => QXLocalization.Get(KSGlobalString.Lobby_REMAINTIME, left.Minutes, left.Seconds));
    }

    public void ShowMatchVFX(bool show) => m_MatchButtonVFX.Active = show;

    private void HideCountdown()
    {
        m_CoolDownRoot.Node.Active = false;
        ShowMatchVFX(false);
    }

    private void OnClick_StreakChest()
    {
        if (UIStreakChestWindow.ChestOfArena is { } chest)
            UILobby.Instance?.PopupArenaChestInfo((UiNode)m_ChestImage.Node, chest);
    }
}
