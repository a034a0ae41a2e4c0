namespace Quorvex.Game;

/// <summary>What an arena pays: its chests, the gold of a victory, and how many cards members of guilds may ask for and give.</summary>
[Window("ARENACHESTINFO_WINDOW")]
public sealed class UIArenaChestInfoWindow : UIAnimatedWindow
{
    private const int SecondsPerHour = 3600;

    [Slot] private UiNode m_ChestRoot;
    [Slot] private Button m_ChestPrefab;
    [Slot] private Label m_ResourceText, m_DailyCountText, m_RequestCardText, m_DonateCardText;

    /// <param name="arena">The number of its record.</param>
    public void Show(int arena)
    {
        if (AutoGen.ArenaConfig.Resolve(arena) is not { } config)
            return;
        var rules = KSGameConfigDataCenter.GConfig;
        m_TitleText?.Text = config.NameID is [var name, ..] ? QXLocalization.Get(name.ID) : "";
        m_ResourceText.Text = Text.Of($"{config.Resource:N0} <sprite=gold>");
        m_DailyCountText.Text = QXLocalization.Get(KSGlobalString.DAILY_GOT_BATTLEREWARDCOUNT, rules.BattleRewardValidTimesMax);
        var (request, donate) = (RecordTexts.Numbers(config, config.DonateRequest), RecordTexts.Numbers(config, config.Donate));
        if (request is [var commonAsked, var rareAsked, ..])
            m_RequestCardText.Text = QXLocalization.Get(
                KSGlobalString.ARENA_GUILD_REQUEST, rules.GuildDonateRequestRefresh / SecondsPerHour, commonAsked, rareAsked);
        if (donate is [var commonGiven, var rareGiven, ..])
            m_DonateCardText.Text = QXLocalization.Get(KSGlobalString.ARENA_GUILD_DONATE, commonGiven, rareGiven);

        m_ChestRoot.DestroyChildren();
        foreach (var chest in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ChestConfig>())
            if (chest.BuildIn && chest.Arena == config.Arena)
                Add(chest);
        Show();
    }

    private void Add(AutoGen.ChestConfig chest)
    {
        var button = m_ChestPrefab.Instantiate(m_ChestRoot);
        button.Sprite = KSGameTools.Chest2Sprite(chest.Type);
        button.Node.GetBelow<UITag>()?.text = $"x{chest.Total}";
        button.Click.Add(() => UILobby.Instance?.PopupArenaChestInfo((UiNode)button.Node, chest));
    }
}
