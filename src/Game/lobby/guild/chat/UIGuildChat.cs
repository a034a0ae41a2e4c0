using System.Globalization;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>The guild's chat. While it is seen it asks every few seconds for what is new.</summary>
public sealed partial class UIGuildChat : Component
{
    private const double FirstQuery = 0.25, QueryTime = 3, TipsDelay = 0.1;

    [Slot] private TextInput _InputField;
    [Slot] private Label _NameText, _TrophiesText, _OnLineText;
    [Slot] private UIGuildMark _Mark;
    [Slot] private UIGuildChest _GuildChest;
    [Slot] private UIGuildChatListController _Controller;
    [Slot] private UIGuildChatDonateTips m_Tips;

    private readonly List<ChatModel> _ChatBaseCache = new(128);
    private ChatMerge merge = null!;
    private TaskHandle? polling;
    private DateTime? lastNews;

    /// <summary>Whether the next messages are parted into known ones and news.</summary>
    public bool AddLatestNews { get; set; }

    public bool IsBottomVisible => _Controller.Count == 0 || _Controller.HolderOf(_Controller.Count - 1) is not null;

    public void OnPageEnter()
    {
        if (!Node.IsActive)
            return;
        Begin();
        AddLatestNews = true;
    }

    public void OnPageLeave() => End();

    /// <summary>Shows what the server has answered.</summary>
    /// <param name="chatBase">All messages; none changes nothing.</param>
    /// <param name="forceScrollDown">The player has said something himself.</param>
    public void RefreshList(List<CGuildChatBase>? chatBase, bool forceScrollDown)
    {
        if (chatBase is null || !Node.IsActive)
            return;
        ShowHead();
        var chats = MarkNews(chatBase);
        if (_Controller.DataSet is null)
        {
            merge.Merge(chats, ChatModelStatus.Initial);
            _Controller.Assign(_ChatBaseCache);
        }
        else
        {
            // A player who has read to the end stays there.
            var (isAtEnd, last) = (IsBottomVisible, LastDate);
            merge.Merge(chats, ChatModelStatus.New);
            _Controller.Update();
            if (forceScrollDown || (isAtEnd && LastDate > last))
                StartTask(CoScrollDown());
        }
        // The rows come with the next frame.
        Call(TipsDelay, m_Tips.UpdateTips);
    }

    /// <summary>The player has another guild, or none.</summary>
    public void ClearAll()
    {
        if (_Controller.DataSet is not null)
        {
            merge.Clear();
            _Controller.Assign(null);
        }
        lastNews = null;
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_GUILD_LATEST_CHAT);
        // Another guild has seen none of the player's battles.
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_LOBBY_REPLAY);
    }

    /// <summary>A done request has left; it does not come back.</summary>
    public void SetExpired(int index)
    {
        merge.Expire(index);
        m_Tips.UpdateTips();
    }

    public void OnGUISaySubmit()
    {
        var say = _InputField.Text;
        if (string.IsNullOrWhiteSpace(say))
        {
            _InputField.Focus();
            return;
        }
        _InputField.Text = "";
        AddLatestNews = false;
        UILobby.Instance?.GuildSay(say);
    }

    /// <summary>A line that was refused, unless the player has begun another one.</summary>
    public void GiveBack(string said)
    {
        if (_InputField.Text.Length == 0)
            _InputField.Text = said;
    }

    public void OnGUIGuildActivityWindow() => UILobby.Instance?.ShowGuildActivityWindow(UIGuild.GuildID.ID);

    public void OnGUIShowFriendly() => UILobby.Instance?.ShowGuildFriendlyWindow(UIGuildFriendlyWindow.FrameStyle.FRIENDLY);

    protected override void OnCreate()
    {
        merge = new(_ChatBaseCache, (at, count) => Change(() => _Controller.Insert(at, count)), (at, count) => Change(() => _Controller.Remove(at, count)));
        _Controller.Chat = this;
        _InputField.Submit.Add(_ => OnGUISaySubmit());
        UILobby.Instance?.OnGuildDonate.Add(OnEVTnGuildDonate);
        this.Follow(() =>
        {
            ShowHead();
            ShowRequestTime();
        });
    }

    protected override void OnActivated()
    {
        if (UIGuild.IsShow)
            Begin();
    }

    protected override void OnDeactivated() => End();

    protected override void OnAppPause(bool isPaused)
    {
        if (!isPaused && polling is { IsRunning: true })
            Begin();
    }

    private DateTime LastDate => _ChatBaseCache is [.., var last] ? last.Value.Date : DateTime.MinValue;

    private DateTime LastNewsDate
    {
        get => lastNews ??= DateTime.TryParseExact(Prefs.Get(KSGlobalDefine.PLAYERPREFS_GUILD_LATEST_CHAT), RecordTexts.DateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? date : DateTime.MinValue;
        set
        {
            lastNews = value;
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_GUILD_LATEST_CHAT, value.ToString(RecordTexts.DateForm, CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Asks at once, and goes on asking.</summary>
    private void Begin()
    {
        polling?.Stop();
        polling = StartTask(Poll());
        _GuildChest.Assign();
    }

    private void End()
    {
        if (polling is not { IsRunning: true })
            return;
        StopTasks();
        foreach (var coin in _5CoinObjects)
            coin.Node.Active = false;
        AddLatestNews = false;
        LastNewsDate = LastDate;
    }

    private void Change(Action change)
    {
        // At the first answer the list gets all at once.
        if (_Controller.DataSet is not null)
            change();
    }

    private IEnumerator Poll()
    {
        for (var pause = FirstQuery; ; pause = QueryTime)
        {
            yield return new Seconds(pause);
            if (QXClient.CurrentServer != ConnectionStatus.LOBBY)
                continue;
            var ask = UILobby.Ask(static () => QXClient.GuildChat(EGuildChatOperation.Query, ""));
            yield return ask;
            if (!ask.isError && UIGuild.HasGuild)
                RefreshList(ask.data, forceScrollDown: false);
        }
    }

    /// <summary>The own guild as it is now.</summary>
    private void ShowHead()
    {
        if (UIGuild.Guild is not { } guild)
            return;
        _Mark.Assign(guild.IconBackground, guild.Icon);
        (_NameText.Text, _TrophiesText.Text) = (guild.Name, Text.Of($"{guild.Trophy:N0}"));
        _OnLineText.Text = QXLocalization.Get(KSGlobalString.GUILD_ONLINE, QXClient.GuildOnline, guild.MemberCount, guild.MaxMember);
    }

    /// <summary>Puts a line before the first message that is new to the player, unless all are.</summary>
    private List<CGuildChatBase> MarkNews(List<CGuildChatBase> chatBase)
    {
        List<CGuildChatBase> chats = [.. chatBase.OrderBy(static chat => chat.Date)];
        if (AddLatestNews && chats.FindIndex(chat => chat.Date > LastNewsDate) is > 0 and var first)
            chats.Insert(first, new(EGuildChatType.LatestNews) { Date = chats[first].Date });
        return chats;
    }

    private IEnumerator CoScrollDown()
    {
        yield return null;
        if (!_Controller.IsDragging)
            _Controller.ScrollToEnd();
    }
}
