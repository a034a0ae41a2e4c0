using AutoGen;

namespace Quorvex.Game;

/// <summary>A guild, its members, and the ways in and out.</summary>
public sealed class UIGuildDetail : Component
{
    /// <summary>It may have broken up since the player saw it in a list.</summary>
    private static readonly Refusal OfUnknown = new(ClientErrors.GetGuild, static _ => KSGlobalString.GUILD_ERROR_GUILD_NOT_FOUND);

    [Slot] private Label _Name, _Members, _Trophies;

    /// <summary>Stands in the place of the button as long as the player has too few trophies.</summary>
    [Slot] private Label _Missing;

    [Slot] private Button _Join, _Quit, _Setting;
    [Slot] private UIGuildMark _Mark;
    [Slot] private UIGuildFacts m_Facts;
    [Slot] private UIGuildMembers m_Members;

    public KSGuildDetailView? GuildDetailView { get; private set; }

    private bool IsOwn => GuildDetailView is { } view && UIGuild.HasGuild && view.DetailView.GuildID == UIGuild.GuildID.ID;

    public IEnumerator Assign(int guildID)
    {
        GuildDetailView = null;
        var ask = UILobby.Ask(() => QXClient.QueryGuildInfo(guildID));
        yield return ask;
        if (ask.IsRefused(OfUnknown) || ask.data is not { } view)
            yield break;
        GuildDetailView = view;
        Show(view.DetailView);
        m_Facts.Show(view.DetailView);
        m_Members.Show(view);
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

    private static IEnumerator CoQuit()
    {
        if (!UIGuild.HasGuild)
        {
            UIMessage.Hint(KSGlobalString.GUILD_OP_YOU_NEED_A_GUILD);
            yield break;
        }
        // The last player leads it.
        var question = UIMessage.Ask(UIGuild.CanUseSetting ? KSGlobalString.GUILD_QUIT_LAST : KSGlobalString.GUILD_DETAIL_QUIT_CONFIRM, KSGlobalString.GUILD_LEAVE, KSGlobalString.QUIT_STAY);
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
        (_Name.Text, _Members.Text, _Trophies.Text) = (guild.Name, $"{guild.MemCount}/{guild.MemLimit}", Text.Of($"{guild.Trophy:N0}"));
    }
}
