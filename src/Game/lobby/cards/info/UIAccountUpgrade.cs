namespace Quorvex.Game;

/// <summary>The player himself has reached a level, and with him the cores of all races.</summary>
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
        KSAudioManager.Instance?.PlaySound(_Sound, 1);
    }

    public override void OnEnterBackground()
    {
        var wasShown = isShown;
        base.OnEnterBackground();
        // Cards that stand on the player's level have grown, too.
        if (wasShown)
            UICardPage.Instance?.Refresh();
    }
}
