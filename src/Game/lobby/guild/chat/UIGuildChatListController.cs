using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>What a message's row asks of the list.</summary>
public interface IGuildChatHandler
{
    /// <summary>Changes the height of a row; false when it is not shown.</summary>
    bool HandleSizeChangeRequest(UiNode rt, float newSize);

    /// <summary>-1 when the row is not shown.</summary>
    int GetItemIndex(UiNode rt);

    /// <summary>Taps have been collected: they go to the server together.</summary>
    void SendTaps();
}

/// <summary>The list of messages. Each kind has its own row.</summary>
public sealed class UIGuildChatListController : RecyclingList, IGuildChatHandler
{
    private const float ScrollTime = 0.25f;

    [Slot] private UiNode sayPrefab, echoPrefab, messagePrefab, donatePrefab, joinPrefab, matchPrefab, sharePrefab, lastestNewsPrefab;

    /// <summary>The chat's own list; none until the first answer.</summary>
    public List<ChatModel>? DataSet { get; private set; }

    public UIGuildChat? Chat { get; set; }

    public void Assign(List<ChatModel>? models)
    {
        DataSet = models;
        // Later it would jump where the chat glides.
        StickToEnd = models is not null;
        Reset(models?.Count ?? 0);
        StickToEnd = false;
    }

    /// <summary>Beyond the last row, so that the margin below it is seen, too.</summary>
    public void ScrollToEnd() => ScrollTo(Count - 1, inView: 1, inItem: 2, ScrollTime);

    /// <summary>Ages, numbers and the player's rank may have changed, nothing else has.</summary>
    public void Update()
    {
        foreach (var holder in Visible)
            if (holder is ChatViewsHolder { View: { ChatType: EGuildChatType.Message or EGuildChatType.Donate or EGuildChatType.Request } view })
                view.Assign(ModelOf(holder));
            else
                (holder as ChatViewsHolder)?.View?.ShowAge();
    }

    public bool HandleSizeChangeRequest(UiNode rt, float newSize) => GetItemIndex(rt) is >= 0 and var item && ResizeItem(item, newSize);

    public int GetItemIndex(UiNode rt)
    {
        foreach (var holder in Visible)
            if (holder.Root == rt)
                return holder.ItemIndex;
        return -1;
    }

    public void SendTaps() => Chat?.SendTaps();

    protected override ItemHolder CreateViewsHolder(int item)
    {
        var chat = DataSet![item].Value;
        var holder = new ChatViewsHolder(chat);
        holder.Init(chat.Type switch
        {
            EGuildChatType.System => messagePrefab,
            EGuildChatType.Message => holder.IsEcho ? echoPrefab : sayPrefab,
            EGuildChatType.Donate => donatePrefab,
            EGuildChatType.Request => joinPrefab,
            EGuildChatType.Match => matchPrefab,
            EGuildChatType.Live or EGuildChatType.Share => sharePrefab,
            EGuildChatType.LatestNews => lastestNewsPrefab,
            var kind => throw new InvalidOperationException($"Unrecognized model type: {(int)kind}"),
        }, item);
        return holder;
    }

    protected override void UpdateViewsHolder(ItemHolder holder)
    {
        if (holder is not ChatViewsHolder { View: { } view } row)
            return;
        view.ChatHandler = this;
        // Else the message before would shine through, with its buttons.
        row.IsBlank = !view.Assign(ModelOf(holder));
    }

    protected override bool IsRecyclable(ItemHolder holder, int item) => holder is ChatViewsHolder row && row.IsAssignableFrom(DataSet![item].Value);

    protected override void BeforeRecycle(ItemHolder holder) => (holder as ChatViewsHolder)?.View?.Rest();

    protected override void OnItemHeightChangedPreTwinPass(ItemHolder holder)
    {
        var model = ModelOf(holder);
        if (!model.HasPendingVisualSizeChange)
            return;
        model.HasPendingVisualSizeChange = false;
        (holder as ChatViewsHolder)?.View?.OnLayoutRebuilt();
    }

    private ChatModel ModelOf(ItemHolder holder) => DataSet![holder.ItemIndex];

    /// <summary>A row for one kind of message. The player's own words have a look of their own.</summary>
    private sealed class ChatViewsHolder(CGuildChatBase chat) : ItemHolder
    {
        private readonly EGuildChatType kind = chat.Type;
        private Group? group;

        public bool IsEcho { get; } = IsOwn(chat);

        public UIGuildChatBase? View { get; private set; }

        public bool IsBlank { set => (group!.Alpha, group.Blocks) = value ? (0, false) : (1, true); }

        public bool IsAssignableFrom(CGuildChatBase chat) => chat.Type == kind && IsOwn(chat) == IsEcho;

        protected override void CollectViews()
        {
            View = Root.Get<UIGuildChatBase>();
            group = Root.Get<Group>() ?? Root.Add<Group>();
        }

        private static bool IsOwn(CGuildChatBase chat) => chat is CGuildChatMsg said && said.AccID == QXClient.Account?.ID.ID;
    }
}
