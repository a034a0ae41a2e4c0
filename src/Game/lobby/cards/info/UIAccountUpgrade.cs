namespace Quorvex.Game;

/// <summary>The player himself has reached a level, and with him the cores of all races.</summary>
[Window("ACCOUNT_UPGRADE_WINDOW")]
public sealed class UIAccountUpgrade : UIGenericWindow
{
    [Slot] private Label _Lv;
    [Slot] private UIAccountUpgradeTower[] _Towers;
    [Slot] private ClipPlayer _PlayAnimator;
    [Slot(Optional = true)] private Sound? _Sound;

    public void Assign(int level)
    {
        _Lv.Text = $"{level}";
        foreach (var tower in _Towers)
            tower.Assign(level);
        _PlayAnimator.Play();
        UILobby.Instance?.UserPanel.PlayExpPS();
        KSAudioManager.Instance?.PlaySound(_Sound);
    }
}
