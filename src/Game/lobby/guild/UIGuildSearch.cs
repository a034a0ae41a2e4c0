namespace Quorvex.Game;

/// <summary>Finds guilds: those that would take the player, or by name.</summary>
public sealed class UIGuildSearch : Component
{
    /// <summary>The most that are shown at once.</summary>
    private const int GROUP_MAX = 64;

    private const double SearchDelay = 0.1;

    [Slot] private Node _Tip, m_EmptyState;
    [Slot] private Label m_TipText;
    [Slot] private TextInput _InputField;
    [Slot] private UIRowList m_List;

    private bool isEmpty = true;

    public void OnGUISearch()
    {
        var name = _InputField.Text;
        m_TipText.Text = QXLocalization.Get(string.IsNullOrWhiteSpace(name) ? KSGlobalString.GUILD_SEARCH_TIP : KSGlobalString.SEARCH_RESULTS);
        if (!string.IsNullOrWhiteSpace(name))
            UILobby.Instance?.SearchGuild(name, RefreshList);
        else if (UIGuild.HasGuild)
            UIMessage.Hint(KSGlobalString.GUILD_OP_GUILD_NAME_IS_EMPTY);
        else
            UILobby.Instance?.QueryRecommendGuilds(RefreshList);
    }

    public void RefreshList(List<KSGuildView>? view)
    {
        List<AutoGen.GuildView> guilds = [.. (view ?? []).Select(static guild => guild.View).Where(static guild => guild.GuildID != UIGuild.GuildID.ID).Take(GROUP_MAX)];
        isEmpty = guilds.Count == 0;
        m_EmptyState.Active = isEmpty && UIGuild.HasGuild;
        m_List.Show(guilds, static (UIGuildView row, AutoGen.GuildView guild) => row.Assign(guild));
    }

    protected override void OnCreate() => _InputField.Submit.Add(_ => OnGUISearch());

    protected override void OnActivated()
    {
        _Tip.Active = !UIGuild.HasGuild;
        m_EmptyState.Active = isEmpty && UIGuild.HasGuild;
        _InputField.Text = "";
        m_TipText.Text = QXLocalization.Get(KSGlobalString.GUILD_SEARCH_TIP);
        OnPageEnter();
    }

    /// <summary>A player without a guild sees some without a search.</summary>
    public void OnPageEnter()
    {
        if (!UIGuild.HasGuild && UIGuild.IsShow)
            Call(SearchDelay, FirstSearch);
    }

    /// <summary>The lobby may be busy just now.</summary>
    private void FirstSearch()
    {
        if (Node.IsActive && UIGuild.IsShow && !UIGuild.HasGuild && _InputField.Text.Length == 0 && UILobby.Instance?.QueryRecommendGuilds(RefreshList) == false)
            Call(SearchDelay, FirstSearch);
    }
}
