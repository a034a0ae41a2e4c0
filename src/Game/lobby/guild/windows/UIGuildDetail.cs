using AutoGen;

namespace Quorvex.Game;

/// <summary>A guild and its members by trophies. Of the own guild one also sees who is in battle.</summary>
public sealed class UIGuildDetail : Component
{
    /// <summary>It may have broken up since the player saw it in a list.</summary>
    private static readonly Refusal OfUnknown = new(ClientErrors.GetGuild, static _ => KSGlobalString.GUILD_ERROR_GUILD_NOT_FOUND);

    [Slot] private Label _Name, _Description, _Members, _Trophies, _IDTag;
    [Slot] private Label[] m_Facts = [];

    /// <summary>Stands in the place of the button as long as the player has too few trophies.</summary>
    [Slot] private Label _Missing;

    [Slot] private Button _Join, _Quit, _Setting;
    [Slot] private UIGuildMark _Mark;
    [Slot] private UIRowList _Controller;

    private readonly List<GuildUserView> members = [];
    private int shown; // the guild that they are of
    private TaskHandle? _UpdateState;

    public KSGuildDetailView? GuildDetailView { get; private set; }

    private bool IsOwn => GuildDetailView is { } view && UIGuild.HasGuild && view.DetailView.GuildID == UIGuild.GuildID.ID;

    public IEnumerator Assign(int guildID)
    {
        GuildDetailView = null;
        var ask = UILobby.Ask(() => QXClient.QueryGuildInfo(guildID));
        yield return ask;
        if (!ask.IsRefused(OfUnknown) && ask.data is { } view)
            Show(view);
    }

    /// <summary>Shows a guild, or what has changed in it. Then who looks through the members stays where he is.</summary>
    public void Show(KSGuildDetailView view)
    {
        GuildDetailView = view;
        Show(view.DetailView);
        var before = members.Count;
        members.Clear();
        members.AddRange(view.UsersView.OrderByDescending(static user => user.Trophy));
        if (shown == view.DetailView.GuildID)
        {
            if (members.Count > before) _Controller.Insert(before, members.Count - before);
            else if (members.Count < before) _Controller.Remove(members.Count, before - members.Count);
            _Controller.Refresh();
            return;
        }
        shown = view.DetailView.GuildID;
        _Controller.Show(members, (UIGuildPerson row, GuildUserView user) => row.AssignByTrophies(user, members.IndexOf(user) + 1));
        Begin();
    }

    public void OnGUIJoin()
    {
        if (GuildDetailView?.DetailView is not { } guild)
            return;
        if (UIGuild.HasGuild)
            UIMessage.Hint(KSGlobalString.GUILD_OP_ALREADY_JOINOTHER);
        else if (QXClient.Account?.Trophy < guild.TrophyMin)
            UIMessage.Hint(KSGlobalString.GUILD_OP_YOU_NEED_MORE_TROPHIES);
        else
            UILobby.Instance?.JoinGuild(guild.GuildID);
    }

    public void OnGUIQuit() => StartTask(CoQuit());

    public void OnGUISetting() => UILobby.Instance?.ShowGuildSettingWindow();

    protected override void OnActivated() => Begin();

    protected override void OnDeactivated() => _UpdateState?.Stop();

    private static IEnumerator CoQuit()
    {
        if (!UIGuild.HasGuild)
        {
            UIMessage.Hint(KSGlobalString.GUILD_OP_YOU_NEED_A_GUILD);
            yield break;
        }
        var question = UIMessage.Ask(KSGlobalString.GUILD_DETAIL_QUIT_CONFIRM, KSGlobalString.GUILD_LEAVE, KSGlobalString.QUIT_STAY);
        // Somebody may send him away meanwhile.
        while (question.IsOpen && UIGuild.HasGuild)
            yield return null;
        if (question.IsOpen)
            UIMessage.Instance?.Dismiss();
        else if (question.IsYes)
            UILobby.Instance?.DropGuild(QXClient.Account!.ID.ID);
    }

    private void Show(GuildDetailView guild)
    {
        (_Quit.Node.Active, _Setting.Node.Active) = (IsOwn, IsOwn && UIGuild.CanUseSetting);
        var takesOthers = !UIGuild.HasGuild && guild.AllowWay != EGuildAllowWay.DenyAllow;
        var missing = guild.TrophyMin - (QXClient.Account?.Trophy ?? 0);
        (_Join.Node.Active, _Missing.Node.Active) = (takesOthers && missing <= 0, takesOthers && missing > 0);
        _Missing.Text = QXLocalization.Get(KSGlobalString.GUILD_TROPHIES_MISSING, missing);
        _Mark.Assign(guild.IconBackground, guild.Icon);
        (_Name.Text, _Description.Text) = (guild.Name, guild.Description);
        (_Members.Text, _Trophies.Text, _IDTag.Text) = ($"{guild.MemCount}/{guild.MemLimit}", Text.Of($"{guild.Trophy:N0}"), $"{Math.Abs(guild.GuildID)}");
        var region = guild.Location is [var location, ..] && GuildLocation.Resolve(location.ID) is { NameID: [var name, ..] } ? QXLocalization.Get(name.ID) : "";
        string[] facts =
        [
            GuildForm.TextOf(guild.AllowWay),
            QXLocalization.Get(KSGlobalString.GUILD_DETAIL_TROPHYIES, guild.TrophyMin),
            QXLocalization.Get(KSGlobalString.GUILD_DETAIL_LOCATION, region),
            QXLocalization.Get(KSGlobalString.GUILD_DETAIL_DONATE, guild.WeekDonaciones),
        ];
        foreach (var (i, fact) in facts.Index())
            m_Facts[i].Text = fact;
    }

    /// <summary>Who is in battle, of those that are seen.</summary>
    private void Begin()
    {
        _UpdateState?.Stop();
        if (IsOwn && IsActive)
            _UpdateState = StartTask(StatusPoll.Run<UIGuildPerson, KSAccountInfo>(_Controller, QXClient.GetAccountStatus,
                static (row, info) => row.MatchID = info.Status == EAccountStatus.Busy ? info.UnfinishedGame : 0));
    }
}
