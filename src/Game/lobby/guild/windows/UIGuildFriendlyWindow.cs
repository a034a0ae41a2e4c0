using AutoGen;

namespace Quorvex.Game;

/// <summary>Invites the guild to a friendly match, and waits for somebody.</summary>
[Window("GUILD_FRIENDLY_WINDOW")]
public sealed class UIGuildFriendlyWindow : UIAnimatedWindow
{
    [Slot] private Node _FriendlyUI, _InviteUI, _JoinUI;

    public enum FrameStyle { FRIENDLY, INVITE, JOIN }

    public void EnableStyle(FrameStyle s) =>
        (_FriendlyUI.Active, _InviteUI.Active, _JoinUI.Active) = (s == FrameStyle.FRIENDLY, s == FrameStyle.INVITE, s == FrameStyle.JOIN);

    public void OnGUI1v1Battle() => UILobby.Instance?.GuildMatchInvite(EGameType.NonMatchGame);
    public void OnGUI2v2Battle() => UILobby.Instance?.GuildMatchInvite(EGameType.NormalGame2v2);

    /// <summary>The lobby sees the window go and takes the invitation back.</summary>
    public void OnGUIMatchInviteCancel() => Close();

    protected override void OnCreate() => this.Follow(() =>
    {
        if (!UIGuild.HasGuild)
            Close();
    });
}
