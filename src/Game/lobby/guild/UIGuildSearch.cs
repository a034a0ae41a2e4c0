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

    /// <summary>The guild whose member has asked for what is shown.</summary>
    private CoreID asking;

    public void OnGUISearch()
    {
        var name = _InputField.Text;
        var isNamed = !string.IsNullOrWhiteSpace(name);
        if (!isNamed && UIGuild.HasGuild)
        {
            UIMessage.Hint(KSGlobalString.GUILD_OP_GUILD_NAME_IS_EMPTY);
            return;
        }
        if (isNamed) UILobby.Instance?.SearchGuild(name, found => Show(KSGlobalString.SEARCH_RESULTS, found));
        else UILobby.Instance?.QueryRecommendGuilds(found => Show(KSGlobalString.GUILD_SEARCH_TIP, found));
    }

    public void RefreshList(List<KSGuildView>? view)
    {
        List<AutoGen.GuildView> guilds = [.. (view ?? []).Select(static guild => guild.View).Where(static guild => guild.GuildID != UIGuild.GuildID.ID).Take(GROUP_MAX)];
        ShowHead(isHeading: guilds.Count > 0 || !UIGuild.HasGuild);
        m_List.Show(guilds, static (UIGuildView row, AutoGen.GuildView guild) => row.Assign(guild));
    }

    protected override void OnCreate() => _InputField.Submit.Add(_ => OnGUISearch());

    protected override void OnActivated()
    {
        _InputField.Text = "";
        if (!UIGuild.HasGuild)
        {
            m_TipText.Text = QXLocalization.Get(KSGlobalString.GUILD_SEARCH_TIP);
            ShowHead(isHeading: true);
            asking = CoreID.Empty;
        }
        // A new member begins anew; what he saw before he joined was for others.
        else if (asking != UIGuild.GuildID)
        {
            RefreshList(null);
        }
        OnPageEnter();
    }

    /// <summary>A player without a guild sees some without a search.</summary>
    public void OnPageEnter()
    {
        if (!UIGuild.HasGuild && UIGuild.IsShow)
            Call(SearchDelay, FirstSearch);
    }

    /// <summary>What was there before keeps its heading until then.</summary>
    private void Show(int heading, List<KSGuildView> found)
    {
        m_TipText.Text = QXLocalization.Get(heading);
        asking = UIGuild.GuildID;
        RefreshList(found);
    }

    /// <summary>A heading over the list, or what to do while a member sees none.</summary>
    private void ShowHead(bool isHeading) => (_Tip.Active, m_EmptyState.Active) = (isHeading, !isHeading);

    /// <summary>The lobby may be busy just now.</summary>
    private void FirstSearch()
    {
        if (Node.IsActive && UIGuild.IsShow && !UIGuild.HasGuild && _InputField.Text.Length == 0 && UILobby.Instance?.QueryRecommendGuilds(RefreshList) == false)
            Call(SearchDelay, FirstSearch);
    }
}
