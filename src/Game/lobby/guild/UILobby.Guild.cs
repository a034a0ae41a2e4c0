using System.Collections;
using AutoGen;

namespace Quorvex.Game;

/// <summary>Guilds: founding, joining and leading them, their windows, and what the server tells of them by itself.</summary>
public sealed partial class UILobby
{
    private const string ActivityWindow = "GUILD_ACTIVITY_WINDOW", SettingWindow = "GUILD_SETTING_WINDOW";

    /// <summary>Somebody has left or was removed.</summary>
    public Signal<int> OnNetGuildDrop { get; } = new();

    public bool QueryRecommendGuilds(Action<List<KSGuildView>> callBack) => DoWork(Do_QueryRecommendGuilds(callBack));

    public bool SearchGuild(string name, Action<List<KSGuildView>> callBack) => DoWork(Do_SearchGuild(name, callBack));

    public bool CreateGuild(string name, string icon, string iconBack, string desc, EGuildAllowWay allowWay, int trophyMin, int locationID) =>
        DoWork(Do_CreateGuild(() => QXClient.CreateGuild(name, icon, iconBack, desc, allowWay, trophyMin, locationID)));

    public bool JoinGuild(int guildID) => DoWork(Do_JoinGuild(guildID));

    /// <summary>Leaves the guild, or removes another member.</summary>
    public bool DropGuild(int targetAccID) => DoWork(Do_DropGuild(targetAccID));

    public bool GuildChangeRole(int targetAccID, EGuildIdentity identity) => DoWork(Do_GuildChangeRole(targetAccID, identity));

    public bool AllowJoinGuild(int accID, bool isAccept) => DoWork(Do_AllowJoinGuild(accID, isAccept));

    /// <summary>A guild has let the player in.</summary>
    public void AllowJoinAck() => PostWork(Do_AllowJoinAck());

    public bool GuildChestReceive() => DoWork(Do_GuildChestReceive());

    public bool GuildSaveSetting() => DoWork(Do_GuildSaveSetting());

    public void ShowGuildActivityWindow(int guildID) => DoWork(Open<UIGuildActivity>(ActivityWindow, window => Do_ShowGuild(window, guildID)));

    public void ShowGuildSettingWindow() => DoWork(Open<UIGuildSettingWindow>(SettingWindow, static window =>
    {
        window.Show();
        window.Assign();
    }));

    public void ShowGuildMarkWindow(Action<UIGuildMarkWindow> action) => DoWork(Open<UIGuildMarkWindow>("GUILD_MARK_WINDOW", window =>
    {
        window.Show();
        action(window);
    }));

    public void ShowLocationWindow(Action<UILocationWindow> loadFinished) => DoWork(Open<UILocationWindow>("LOCATION_WINDOW", window =>
    {
        window.Show();
        // Who closed it by the back key may have left his listener.
        window.OnValueChanged.Clear();
        loadFinished(window);
    }));

    void IClientView.MessagePushed(string json) => KSInGameMsgCenter.Show(json);

    private static IEnumerator Do_ShowGuild(UIGuildActivity window, int guildID)
    {
        yield return window.CoAssign(guildID);
        if (window.UIDetail.GuildDetailView is not null)
            window.Show(0);
    }

    private static IEnumerator Do_QueryRecommendGuilds(Action<List<KSGuildView>> callBack)
    {
        var ask = Ask(QXClient.QueryRecommendGuilds);
        yield return ask;
        if (ask.isError) UIGuild.ErrorCode(ask.error);
        else callBack(ask.data!);
    }

    private static IEnumerator Do_SearchGuild(string name, Action<List<KSGuildView>> callBack)
    {
        var ask = Ask(() => QXClient.SearchGuild(name));
        yield return ask;
        if (ask.isError) UIGuild.ErrorCode(ask.error);
        else if (ask.data!.Count == 0) UIGuild.ErrorCode(ErrorCode.ERROR_GUILD_NOT_FOUND);
        else callBack(ask.data);
    }

    private IEnumerator Do_CreateGuild(Func<NetAsyncOperation> create)
    {
        var ask = Ask(create);
        yield return ask;
        if (!ask.IsRefused(ClientErrors.GetGuild, UIGuild.FoundingErrorCode))
            ShowJoined();
    }

    private IEnumerator Do_JoinGuild(int guildID)
    {
        var ask = Ask(() => QXClient.JoinGuild(guildID));
        yield return ask;
        if (ask.isError)
        {
            UIGuild.ErrorCode(ask.error);
            yield break;
        }
        // Its leader may have changed the rule since the player looked.
        if (UIGuild.HasGuild) ShowJoined();
        else PopLocalizedHint(KSGlobalString.GUILD_OP_WAITING_FOR_ALLOW);
        CloseGuild();
    }

    private IEnumerator Do_AllowJoinAck()
    {
        // Its answer brings the guild.
        yield return Ask(static () => QXClient.GuildChat(EGuildChatOperation.Query, ""));
        ShowJoined();
    }

    /// <summary>The page gets its chat, and the town its mark.</summary>
    private void ShowJoined()
    {
        RefreshUserInfo();
        if (UIGuild.IsShow)
            UIGuild.Instance?.ShowTabs();
        QXNotification.Refresh(ENotifyID.Achievement);
    }

    private IEnumerator Do_DropGuild(int targetAccID)
    {
        var ask = Ask(() => QXClient.DropGuild(targetAccID));
        yield return ask;
        if (ask.isError)
        {
            UIGuild.ErrorCode(ask.error);
            yield break;
        }
        OnNetGuildDrop.Raise(targetAccID);
        RefreshUserInfo();
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_LOBBY_REPLAY);
        if (!UIGuild.HasGuild)
        {
            UIGuild.Instance?.ChatUI.ClearAll();
            UIGuild.Instance?.OnPageEnter();
        }
        else if (UIWindowManager.FindWindow<UIGuildActivity>(ActivityWindow) is { } window)
            yield return Do_ShowGuild(window, UIGuild.GuildID.ID);
    }

    private IEnumerator Do_GuildChangeRole(int targetAccID, EGuildIdentity identity)
    {
        var ask = Ask(() => QXClient.GuildChangeRole(targetAccID, identity));
        yield return ask;
        if (ask.isError)
        {
            UIGuild.ErrorCode(ask.error);
            yield break;
        }
        PopLocalizedHint(KSGlobalString.GUILD_CHANGE_ROLL);
        Shown<UIUserInfoWindow>("USER_WINDOW")?.ShowRank(targetAccID, identity);
        if (UIWindowManager.FindWindow<UIGuildActivity>(ActivityWindow) is { } window)
            yield return window.CoAssign(UIGuild.GuildID.ID);
    }

    private static IEnumerator Do_AllowJoinGuild(int accID, bool isAccept)
    {
        var ask = Ask(() => QXClient.AllowJoinGuild(accID, isAccept));
        yield return ask;
        if (ask.isError)
            UIGuild.ErrorCode(ask.error);
    }

    private static IEnumerator Do_GuildChestReceive()
    {
        var ask = Ask(QXClient.GuildChestReceive);
        yield return ask;
        if (ask.isError)
            UIGuild.ErrorCode(ask.error);
    }

    private IEnumerator Do_GuildSaveSetting()
    {
        if (UIWindowManager.FindWindow<UIGuildSettingWindow>(SettingWindow) is { } window)
            yield return window.CoSave();
        RefreshUserInfo();
        UIGuild.Instance?.ChatUI.ShowHead();
        CloseGuild();
    }

    private static void CloseGuild() => UIWindowManager.FindWindow<UIGuildActivity>(ActivityWindow)?.OnGUIClose();
}
