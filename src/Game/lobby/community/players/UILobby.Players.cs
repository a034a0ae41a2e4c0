using AutoGen;

namespace Quorvex.Game;

/// <summary>Other players, and the own name.</summary>
public sealed partial class UILobby
{
    [Slot] private UIUserActionWindow m_UserActionWindow;

    /// <summary>Shows a profile.</summary>
    public bool ShowUserInfoWindow(int accountID) => DoWork(Do_ShowUserInfoWindow(accountID));

    /// <summary>The own one, from the town.</summary>
    public void ShowOwnProfile() => ShowUserInfoWindow(QXClient.Account?.ID.ID ?? 0);

    /// <summary>Opens the menu of a player beside an element.</summary>
    public void ShowUserActionWindow(int accountID, UiNode where, UIUserActionWindow.Space space) =>
        DoWork(WithDetails(accountID, view => m_UserActionWindow.Show(view, where, space)));

    public void ShowFriendActionWindow(FriendListView view, UiNode where) => m_UserActionWindow.Show(view, where, UIUserActionWindow.Space.RightSide);

    public void ShowRecommendActionWindow(RecommendView view, UiNode where) => m_UserActionWindow.Show(view, where, UIUserActionWindow.Space.RightSide);

    /// <summary>For an entry that stands for an account on another service.</summary>
    public void ShowSocialActionWindow(UiNode where, UIUserActionWindow.Space space) => m_UserActionWindow.ShowForSocialActions(where, space);

    public void ShowRenameWindow() => DoWork(Open<UIModifyNameWindow>(static window =>
    {
        window.Show();
        KSAppsFlyer.TryLogPromptToPlayFirstGame();
    }));

    /// <summary>The name itself has no answer; the next state of the account brings it.</summary>
    public bool SetPlayerName(string text) => DoWork(
        () =>
        {
            QXClient.SetPlayerName(text);
            return QXClient.GetPlayerUpdateInfo();
        },
        ClientErrors.SetPlayerName);

    private static IEnumerator Do_ShowUserInfoWindow(int accountID)
    {
        PlayerView? view = null;
        yield return WithDetails(accountID, found => view = found);
        if (view is not null)
            yield return Open<UIUserInfoWindow>(window => window.Show(view));
    }

    /// <summary>Asks for a player's details, and says so if there are none.</summary>
    private static IEnumerator WithDetails(int accountID, Action<PlayerView> show) =>
        Request(() => QXClient.GetPlayerDetail(accountID), ClientErrors.GetPlayerDetail, player => show(player.View));
}
