using AutoGen;

namespace Quorvex.Game;

/// <summary>Somebody who came by the player's invitation, and when he last played.</summary>
public class UIFriendActivityItem : UIFriendRow
{
    [Slot] private Label _LastLogin;

    public RecommendView? View { get; private set; }

    public virtual void Assign(RecommendView view)
    {
        View = view;
        Show(view.PlayerID, view.PlayerName, view.Trophy, view.GuildName, view.GuildIconBackground, view.GuildIcon);
        _LastLogin.Text = QXLocalization.Get(KSGlobalString.LAST_LOGIN_TIME, KSGameTools.TimeSpan2String(TimeSpan.FromSeconds(view.LastLoginSecsBefore), single: true));
    }

    /// <summary>A friend who is here needs no word about his last visit.</summary>
    protected override void SetState(PlayerState state)
    {
        base.SetState(state);
        _LastLogin.Node.Active = state is PlayerState.Offline or PlayerState.Unknown;
    }

    protected override void OnGUIClick()
    {
        if (View is not null)
            UILobby.Instance?.ShowRecommendActionWindow(View, (UiNode)Node);
    }
}
