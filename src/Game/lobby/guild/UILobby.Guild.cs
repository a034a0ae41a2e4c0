using AutoGen;

namespace Quorvex.Game;

/// <summary>Guilds: founding, joining and leading them, their windows, and what the server tells of them by itself.</summary>
public sealed partial class UILobby
{
    public bool QueryRecommendGuilds(Action<List<KSGuildView>> callBack) => DoWork(QXClient.QueryRecommendGuilds, UIGuild.Refusal, callBack);

    public bool SearchGuild(string name, Action<List<KSGuildView>> callBack) => DoWork(() => QXClient.SearchGuild(name), UIGuild.Refusal, found =>
    {
        if (found.TrueForAll(static guild => guild.View.GuildID == UIGuild.GuildID.ID)) UIGuild.ErrorCode(ErrorCode.ERROR_GUILD_NOT_FOUND);
        else callBack(found);
    });

    public bool CreateGuild(string name, string icon, string iconBack, string desc, EGuildAllowWay allowWay, int trophyMin, int locationID) =>
        DoWork(() => QXClient.CreateGuild(name, icon, iconBack, desc, allowWay, trophyMin, locationID), UIGuild.RefusalOfFounding);

    public bool JoinGuild(int guildID) => DoWork(() => QXClient.JoinGuild(guildID), UIGuild.Refusal, static () =>
    {
        // Its leader may have changed the rule since the player looked.
        if (!UIGuild.HasGuild)
            UIMessage.Hint(KSGlobalString.GUILD_OP_WAITING_FOR_ALLOW);
        CloseGuild();
    });

    /// <summary>Leaves the guild, or removes another member.</summary>
    public bool DropGuild(int targetAccID) => DoWork(Do_DropGuild(targetAccID));

    public bool GuildChangeRole(int targetAccID, EGuildIdentity identity) => DoWork(Do_GuildChangeRole(targetAccID, identity));

    /// <param name="done">Runs if the server says yes.</param>
    public bool AllowJoinGuild(int accID, bool isAccept, Action? done = null) =>
        DoWork(() => QXClient.AllowJoinGuild(accID, isAccept), UIGuild.Refusal, done);

    /// <summary>A guild has let the player in, or has removed him. The answer brings what he is now.</summary>
    public void AllowJoinAck()
    {
        Ask(static () => QXClient.GuildChat(EGuildChatOperation.Query, ""));
        QXNotification.Refresh(ENotifyID.Mail);
    }

    public bool GuildChestReceive() => DoWork(QXClient.GuildChestReceive, UIGuild.Refusal);

    /// <summary>Changes what the leader has chosen anew.</summary>
    public bool GuildSaveSetting(string desc, GuildForm form) => DoWork(Do_GuildSaveSetting(desc, form));

    public void ShowGuildActivityWindow(int guildID) => DoWork(Open<UIGuildActivity>(window => Do_ShowGuild(window, guildID)));

    public void ShowGuildSettingWindow() => DoWork(Open<UIGuildSettingWindow>(static window =>
    {
        window.Show();
        window.Assign();
    }));

    public void ShowGuildMarkWindow(Action<UIGuildMarkWindow> action) => DoWork(Open<UIGuildMarkWindow>(window =>
    {
        window.Show();
        action(window);
    }));

    public void ShowLocationWindow(Action<UILocationWindow> loadFinished) => DoWork(Open<UILocationWindow>(window =>
    {
        window.Show();
        // The back key closes it without taking its listener away.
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

    private static IEnumerator Do_DropGuild(int targetAccID)
    {
        var ask = Ask(() => QXClient.DropGuild(targetAccID));
        yield return ask;
        if (ask.IsRefused(UIGuild.Refusal))
            yield break;
        Shown<UIUserInfoWindow>()?.Close();
        QXNotification.Refresh(ENotifyID.Mail);
    }

    private static IEnumerator Do_GuildChangeRole(int targetAccID, EGuildIdentity identity)
    {
        var ask = Ask(() => QXClient.GuildChangeRole(targetAccID, identity));
        yield return ask;
        if (ask.IsRefused(UIGuild.Refusal))
            yield break;
        UIMessage.Hint(KSGlobalString.GUILD_CHANGE_ROLL);
        Shown<UIUserInfoWindow>()?.ShowRank(targetAccID, identity);
    }

    /// <summary>One after the other. One that fails does not hold up the next.</summary>
    private static IEnumerator Do_GuildSaveSetting(string desc, GuildForm form)
    {
        foreach (var change in UIGuild.Guild is { } guild ? ChangesOf(guild, desc, form) : [])
            yield return Request(change, UIGuild.Refusal);
        UIWindowManager.FindWindow<UIGuildSettingWindow>()?.Close();
        CloseGuild();
    }

    private static IEnumerable<Func<NetAsyncOperation>> ChangesOf(Guild guild, string desc, GuildForm form)
    {
        if (desc != guild.Description)
            yield return () => QXClient.GuildChangeDesc(desc);
        if (form.AllowWay != guild.AllowWay)
            yield return () => QXClient.GuildChangeAllowWay(form.AllowWay);
        if (form.TrophyMin != guild.TrophyMin)
            yield return () => QXClient.GuildChangeTrophyMin(form.TrophyMin);
        if (form.LocationID != (guild.Location is [var region, ..] ? region.ID : 0))
            yield return () => QXClient.GuildChangeLocation(form.LocationID);
        if ((form.Mark.Back, form.Mark.Front) != (guild.IconBackground, guild.Icon))
            yield return () => QXClient.GuildChangeFlag(form.Mark.Front, form.Mark.Back);
    }

    private static void CloseGuild() => UIWindowManager.FindWindow<UIGuildActivity>()?.OnGUIClose();
}
