/*
 * Offers the actions for one player beside his row. Each public Show picks a set of Buttons and
 * passes it, with the account and guild IDs, to the private Show, which stores the IDs, switches
 * the buttons and places the frame. The click handlers are added once in OnCreate and read the
 * stored IDs when clicked, so they act on the player shown last. Entries for another service use
 * zero IDs and get their action back as a message.
 */
using AutoGen;

namespace Quorvex.Game;

/// <summary>What can be done with a player in a list: a small menu beside his row. A touch elsewhere closes it.</summary>
public sealed class UIUserActionWindow : UIGenericWindow, IPointerDown
{
    /// <summary>
    /// In the window's own units; Place converts it to world units.
    /// </summary>
    private const float Margin = 20;

    [Slot] private UiNode m_Frame, m_PointerUp, m_PointerDown;
    [Slot] private Button m_InfoButton, m_GuildButton, m_MatchButton, m_TeamMatchButton, m_ToChatBotButton, m_UnbindButton, m_RecommendDelButton;

    private int m_GuildID, m_AccountID;
    /// <summary>
    /// Set only by ShowForSocialActions. Live is asked at the click, since the row may be gone by
    /// then.
    /// </summary>
    private Node? m_SocialInvoker;

    [Flags]
    public enum Buttons { None = 0, UserInfo = 1, GuildInfo = 2, Match = 4, TeamMatch = 8, ToChatBot = 16, Unbind = 32, RecommendDel = 64 }

    /// <summary>The side of the row at which it opens.</summary>
    public enum Space { LeftSide, RightSide }

    /// <summary>What is offered for a friend, and for one who came by an invitation.</summary>
    internal static Buttons OfFriend(int guild, int secondsAway = 0)
    {
        // With FriendDelDays at 30 the limit is 2,592,000 seconds, and exactly that many is not
        // yet idle. Callers that pass no time count as zero seconds away.
        var isIdle = secondsAway > KSGameConfigDataCenter.GConfig.FriendDelDays * 86400;
        return Buttons.UserInfo | Buttons.Match | Buttons.TeamMatch | (guild == 0 ? 0 : Buttons.GuildInfo) | (isIdle ? Buttons.RecommendDel : 0);
    }

    public void Show(PlayerView view, UiNode where, Space space) =>
        Show(view.PlayerID, view.BelongGuild is [var guild, ..] ? guild.ID : 0, where, space, view.GuildName.Length > 0 ? Buttons.UserInfo | Buttons.GuildInfo : Buttons.UserInfo);

    public void Show(FriendListView view, UiNode where, Space space) => Show(view.PlayerID, view.GuildID, where, space, OfFriend(view.GuildID));

    public void Show(RecommendView view, UiNode where, Space space) =>
        Show(view.PlayerID, view.GuildID, where, space, OfFriend(view.GuildID, view.LastLoginSecsBefore));

    /// <summary>For an account on another service. Its own entry does what is chosen.</summary>
    public void ShowForSocialActions(UiNode where, Space space)
    {
        m_SocialInvoker = where;
        Show(0, 0, where, space, Buttons.ToChatBot | Buttons.Unbind);
    }

    public void OnPointerDown(PointerEvent pointer) => Close();

    protected override void OnCreate()
    {
        m_ToChatBotButton.Click.Add(() => Do(_ => m_SocialInvoker.Live()?.Send("OnToChatBotAction")));
        m_UnbindButton.Click.Add(() => Do(_ => m_SocialInvoker.Live()?.Send("OnUnbindAction")));
        m_RecommendDelButton.Click.Add(() => Do(_ => UIWindowManager.FindWindow<UIRecommendWindow>()?.RecommendDel(m_AccountID)));
        m_InfoButton.Click.Add(() => Do(lobby => lobby.ShowUserInfoWindow(m_AccountID)));
        m_MatchButton.Click.Add(() => Do(lobby => lobby.InviteMatch(EGameType.NonMatchGame, m_AccountID)));
        m_TeamMatchButton.Click.Add(() => Do(lobby => lobby.InviteMatch(EGameType.NormalGame2v2, m_AccountID)));
        m_GuildButton.Click.Add(() => Do(lobby => lobby.ShowGuildActivityWindow(m_GuildID)));
    }

    private void Show(int account, int guild, UiNode where, Space space, Buttons openBtns)
    {
        (m_AccountID, m_GuildID) = (account, guild);
        // The buttons are switched before Place runs, because the frame is measured with those
        // that are on.
        m_InfoButton.Node.Active = openBtns.HasFlag(Buttons.UserInfo);
        m_GuildButton.Node.Active = openBtns.HasFlag(Buttons.GuildInfo);
        m_MatchButton.Node.Active = openBtns.HasFlag(Buttons.Match);
        m_TeamMatchButton.Node.Active = openBtns.HasFlag(Buttons.TeamMatch);
        m_ToChatBotButton.Node.Active = openBtns.HasFlag(Buttons.ToChatBot);
        m_UnbindButton.Node.Active = openBtns.HasFlag(Buttons.Unbind);
        m_RecommendDelButton.Node.Active = openBtns.HasFlag(Buttons.RecommendDel);
        Show();
        Place(where, space);
    }

    /// <summary>Under the row, or above it where there is no room. The pointer stays at the row.</summary>
    private void Place(UiNode where, Space space)
    {
        // Rebuilt first, so that the frame's rectangle below fits the buttons now shown.
        m_Frame.Get<LayoutGroup>()?.Rebuild();
        var (row, frame, room) = (where.WorldRect, m_Frame.WorldRect, ((UiNode)Node).WorldRect);
        // In a window 1920 units wide that spans 9.6 in the world, 20 units become 0.1.
        var margin = Margin * room.Width / ((UiNode)Node).Size.X;
        // Y grows upwards and row.Y is the lower edge. With the room's foot at 0, a margin of 0.1
        // and a frame 3 high, a row at 5 leaves 2 and the menu goes below; a row at 2 leaves -1
        // and it goes above.
        var isBelow = row.Y - frame.Height > room.Y + margin;
        var side = space == Space.LeftSide ? row.X + (row.Width / 4) : row.Right - (row.Width / 4);
        // Centres the frame on that side, then keeps it inside the room. Math.Clamp throws if its
        // lower bound exceeds the upper, so the frame and both margins must fit the room's width.
        var left = Math.Clamp(side - (frame.Width / 2), room.X + margin, room.Right - frame.Width - margin);
        var foot = isBelow ? row.Y - frame.Height - margin : row.Top + margin;
        // Left and foot name the lower left corner, while the position belongs to the pivot, so
        // the pivot's share of the size is added.
        m_Frame.WorldPosition = new(left + (frame.Width * m_Frame.Pivot.X), foot + (frame.Height * m_Frame.Pivot.Y), m_Frame.WorldPosition.Z);
        (m_PointerUp.Active, m_PointerDown.Active) = (isBelow, !isBelow);
        var pointer = isBelow ? m_PointerUp : m_PointerDown;
        // Takes the side before clamping, so it still points at the row when the frame was pushed
        // in from the edge.
        pointer.WorldPosition = pointer.WorldPosition with { X = side };
    }

    /// <summary>
    /// Closes the menu before acting, so it is out of the way of whatever the action opens. Without
    /// a lobby nothing follows, even for actions that make no use of it.
    /// </summary>
    private void Do(Action<UILobby> action)
    {
        Close();
        if (UILobby.Instance is { } lobby)
            action(lobby);
    }
}
