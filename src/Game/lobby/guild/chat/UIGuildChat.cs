using System.Collections;
using System.Globalization;
using System.Text.Json;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>The guild's chat. While it is seen it asks every few seconds for what is new.</summary>
public sealed class UIGuildChat : Component
{
    private const double FirstQuery = 0.25, QueryTime = 3, TapTime = 0.2, CoinTime = 0.7, TipsDelay = 0.1;
    private const float ScrollTime = 0.25f;

    [Slot] private TextInput _InputField;
    [Slot] private Label _NameText, _TrophiesText, _OnLineText;
    [Slot] private UIGuildMark _Mark;
    [Slot] private UIGuildChest _GuildChest;
    [Slot] private ClipPlayer[] _5CoinObjects = [];
    [Slot] private Button _DonateRequestBtn;
    [Slot] private UICountdown _DonateRequestRefresh;
    [Slot] private Node _DonateRequestTimer;
    [Slot] private UIGuildChatListController _Controller;
    [Slot] private UIGuildChatDonateTips m_Tips;

    private readonly List<ChatModel> _ChatBaseCache = new(128);
    private ChatMerge merge = null!;
    private TaskHandle? query;
    private DelayedCall? polling, sending;
    private DateTime? lastNews;
    private PrefsChatSave? _ChatSave;

    /// <summary>Said texts and what the word filter has made of them, for the whole run.</summary>
    public static Dictionary<string, string> PassedChat { get; } = [];
    public static Dictionary<string, string> DirtyChat { get; } = [];

    /// <summary>Whether the next messages are parted into known ones and news.</summary>
    public bool AddLatestNews { get; set; }

    /// <summary>From then on the player may ask for cards again.</summary>
    public DateTime DonateRequestRefreshTime { get; private set; } = DateTime.MinValue;

    /// <summary>How the guild chest was last seen, so that only what has changed since is animated.</summary>
    public PrefsChatSave ChatSave
    {
        get => _ChatSave ??= ReadSave();
        set
        {
            _ChatSave = value;
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_GUILD_CHAT_SAVE, JsonSerializer.Serialize(value));
        }
    }

    public bool IsBottomVisible => _Controller.Count == 0 || _Controller.HolderOf(_Controller.Count - 1) is not null;

    public sealed record PrefsChatSave(int PrevChestLevel = 0, int PrevChestCount = 0, float PrevChestAmount = 0);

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
        var guild = UIGuild.Guild;
        (_OnLineText.Text, _TrophiesText.Text) = (Text.Format(QXLocalization.Get(KSGlobalString.GUILD_ONLINE), QXClient.GuildOnline, guild?.MemberCount, guild?.MaxMember), $"{guild?.Trophy:N0}");
        var chats = MarkNews(chatBase);
        if (_Controller.DataSet is null)
        {
            merge.Merge(chats, ChatModelStatus.Initial);
            _Controller.Assign(_ChatBaseCache);
        }
        else
        {
            // Who has read to the end stays there.
            var (isAtEnd, last) = (IsBottomVisible, LastDate);
            merge.Merge(chats, ChatModelStatus.New);
            _Controller.Update();
            if (forceScrollDown || (isAtEnd && LastDate > last))
                StartTask(CoScrollDown());
        }
        // The rows come with the next frame.
        Call(TipsDelay, m_Tips.UpdateTips);
    }

    /// <summary>The player has left the guild.</summary>
    public void ClearAll()
    {
        merge.Clear();
        _Controller.Assign(null);
        lastNews = null;
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_GUILD_LATEST_CHAT);
    }

    /// <summary>A done request has left; it does not come back.</summary>
    public void SetExpired(int index)
    {
        merge.Expire(index);
        m_Tips.UpdateTips();
    }

    /// <summary>Taps of one moment go to the server as one gift.</summary>
    public void SendTaps()
    {
        if (sending is not { IsPending: true })
            sending = Call(TapTime, GiveTapped);
    }

    /// <summary>Shows a gain after some time, if the player still looks and there is a free coin.</summary>
    public void Pop5Coin(string str, double sec)
    {
        if (!Node.IsActive || Array.Find(_5CoinObjects, static coin => !coin.Node.Active) is not { } free)
            return;
        free.Node.Active = true;
        free.Node.LocalScale = default;
        free.Node.GetBelow<Label>(inactive: true)?.Text = str;
        StartTask(CoPop(free, sec));
    }

    public void OnGUIShowInputFiled()
    {
        _InputField.Node.Active = true;
        _InputField.Text = "";
        _InputField.Focus();
        // The line at the window's edge stands in for it.
        ((UiNode)_InputField.Node).Position = new(99999);
    }

    public void OnGUISaySubmit()
    {
        var say = _InputField.Text;
        if (string.IsNullOrWhiteSpace(say))
        {
            OnGUIShowInputFiled();
            return;
        }
        _InputField.Text = "";
        _InputField.Node.Active = false;
        AddLatestNews = false;
        // The lobby's task: it is said also if the player turns the page at once.
        UILobby.Instance?.StartTask(Do_GuildChat(EGuildChatOperation.Say, say));
    }

    public void OnGUIDonateRequest()
    {
        if (DonateRequestRefreshTime > Lookups.UtcNow)
        {
            UIMessage.Instance?.PopHint(QXLocalization.Get(KSGlobalString.GUILD_REQUEST_WAITING));
            return;
        }
        UILobby.Instance?.ShowCardBackpack();
        AddLatestNews = false;
    }

    public void OnGUIGuildActivityWindow() => UILobby.Instance?.ShowGuildActivityWindow(UIGuild.GuildID.ID);

    public void OnGUIShowFriendly() => UILobby.Instance?.ShowGuildFriendlyWindow(UIGuildFriendlyWindow.FrameStyle.FRIENDLY);

    protected override void OnCreate()
    {
        merge = new(_ChatBaseCache, (at, count) => Tell(() => _Controller.Insert(at, count)), (at, count) => Tell(() => _Controller.Remove(at, count)));
        _Controller.Chat = this;
        _InputField.Submit.Add(_ => OnGUISaySubmit());
        UIGuild.Instance?.OnDetailViewChanged.Add(OnEVTDetailViewChanged);
        UIGuild.Instance?.OnMarkChanged.Add(OnEVTMarkChanged);
        UILobby.Instance?.OnGuildDonateRequest.Add(OnEVTGuildDonateRequest);
        UILobby.Instance?.OnGuildDonate.Add(OnEVTnGuildDonate);
    }

    protected override void OnActivated()
    {
        if (UIGuild.IsShow)
            Begin();
    }

    protected override void OnDeactivated() => End();

    protected override void OnAppPause(bool isPaused)
    {
        if (!isPaused && polling is { IsPending: true })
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

    private static PrefsChatSave ReadSave()
    {
        try
        {
            return JsonSerializer.Deserialize<PrefsChatSave>(Prefs.Get(KSGlobalDefine.PLAYERPREFS_GUILD_CHAT_SAVE)) ?? new();
        }
        catch (JsonException)
        {
            return new();
        }
    }

    /// <summary>Asks at once, and goes on asking.</summary>
    private void Begin()
    {
        polling?.Cancel();
        polling = Call(FirstQuery, RepeatQuery, QueryTime);
        ShowRequestTime();
        _GuildChest.Assign();
    }

    private void End()
    {
        if (polling is not { IsPending: true })
            return;
        polling.Cancel();
        StopTasks();
        foreach (var coin in _5CoinObjects)
            coin.Node.Active = false;
        AddLatestNews = false;
        LastNewsDate = LastDate;
    }

    private void Tell(Action change)
    {
        // At the first answer the list gets all at once.
        if (_Controller.DataSet is not null)
            change();
    }

    private void RepeatQuery()
    {
        // A poll does not wait: the answer that is under way is as new.
        if (query is not { IsRunning: true } && !UILobby.IsChatAsked)
            query = StartTask(Do_GuildChat(EGuildChatOperation.Query, ""));
    }

    private IEnumerator Do_GuildChat(EGuildChatOperation operation, string msg)
    {
        if (QXClient.CurrentServer != ConnectionStatus.LOBBY)
            yield break;
        LobbyRequest<List<CGuildChatBase>> ask = null!;
        yield return UILobby.AskChat(() => QXClient.GuildChat(operation, msg), ended => ask = ended);
        if (ask.isError)
            yield break;
        if (ask.data is { } chats && UIGuild.HasGuild)
            RefreshList(chats, operation == EGuildChatOperation.Say);
        else if (UIGuild.IsShow)
            UIGuild.Instance?.OnPageEnter();
    }

    /// <summary>Puts a line before the first message that is new to the player, unless all are.</summary>
    private List<CGuildChatBase> MarkNews(List<CGuildChatBase> chatBase)
    {
        List<CGuildChatBase> chats = [.. chatBase.OrderBy(static chat => chat.Date)];
        if (AddLatestNews && chats.FindIndex(chat => chat.Date > LastNewsDate) is > 0 and var first)
            chats.Insert(first, new() { Type = EGuildChatType.LatestNews, Date = chats[first].Date });
        return chats;
    }

    private IEnumerator CoScrollDown()
    {
        yield return null;
        if (!_Controller.IsDragging)
            _Controller.ScrollTo(_Controller.Count - 1, inView: 1, inItem: 1, ScrollTime);
    }

    private static IEnumerator CoPop(ClipPlayer coin, double sec)
    {
        yield return new Seconds(sec);
        coin.Play();
        while (coin.IsPlaying())
            yield return null;
        coin.Node.Active = false;
    }

    /// <summary>One gift after the other. Taps count until the answer to theirs is there, so nobody taps more than he may give.</summary>
    private void GiveTapped()
    {
        if (_ChatBaseCache.OfType<ChatDonateModel>().FirstOrDefault(static model => model.DonateClickCount > 0) is not { } model)
            return;
        var (asked, taps) = (model.Asked, model.DonateClickCount);
        var copy = QXClient.Account?.CardBackpack?.FirstOrDefault(id => AutoGen.CardEntity.Resolve(id.ID)?.Template == asked.CardID).ID ?? 0;
        UILobby.Instance?.GuildDonate(asked.AccID, copy, taps, () => model.DonateClickCount -= taps);
        SendTaps();
    }

    /// <summary>The button keeps its place and counts down until the player may ask again.</summary>
    private void ShowRequestTime()
    {
        DonateRequestRefreshTime = KSChestConfigDataCenter.ConvertTimestamp(QXClient.Account?.GuildDonateRequestRefresh ?? 0);
        SetWaiting(DonateRequestRefreshTime > Lookups.UtcNow);
        _DonateRequestRefresh.Run(DonateRequestRefreshTime, () => SetWaiting(false));

        void SetWaiting(bool isWaiting)
        {
            _DonateRequestTimer.Active = isWaiting;
            _DonateRequestBtn.Node.Get<Image>()!.Material = isWaiting ? CardFace.Grey : null;
        }
    }

    private void OnEVTDetailViewChanged(KSGuildDetailView? val)
    {
        if (val?.DetailView is not { } guild)
            return;
        _Mark.Assign(guild.IconBackground, guild.Icon);
        (_NameText.Text, _TrophiesText.Text) = (guild.Name, $"{guild.Trophy:N0}");
    }

    private void OnEVTMarkChanged((string imgB, string imgF) mark) => _Mark.Assign(mark.imgB, mark.imgF);

    private void OnEVTGuildDonateRequest(List<CGuildChatBase> chatList)
    {
        ShowRequestTime();
        RefreshList(chatList, forceScrollDown: true);
    }

    private void OnEVTnGuildDonate((int num, int cardID, CGuildChatDonate chat) gift)
    {
        var bonus = KSGuildCenter.DonateBonus(AutoGen.Card.Resolve(gift.chat.CardID)?.Rarity ?? 0);
        for (var i = 1; i <= gift.num; i++)
            Pop5Coin($"+{bonus}", i * CoinTime);
    }
}
