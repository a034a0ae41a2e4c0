using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

public enum UIGuildChatItemAlignment { Center, Left, Right }

/// <summary>A row of the chat: how it comes and goes, and how old its message is.</summary>
public abstract class UIGuildChatBase : Component
{
    private const double SlideTime = 1, GrowTime = 0.25, GoTime = 0.2;
    private const float SlideFrom = 0.4f, GrowFrom = 0.25f;

    [Slot] private UIGuildChatItemAlignment _Alignment;
    [Slot(Optional = true)] private Label? _Ago;

    /// <summary>Whom the message is about; 0 where nobody.</summary>
    public int AccID { get; protected set; }
    public DateTime Date { get; private set; }
    public EGuildChatType ChatType { get; private set; }
    public IGuildChatHandler? ChatHandler { get; set; }
    public ChatModel? Model { get; private set; }

    private TaskHandle? Animating { get; set; }

    private UiNode Row => (UiNode)Node;

    protected static int OwnID => QXClient.Account?.ID.ID ?? 0;

    /// <summary>Shows a message; false when it cannot be shown.</summary>
    public bool Assign(ChatModel model)
    {
        Model = model;
        if (Animating is not { IsRunning: true })
            Node.LocalScale = new(model.Size, model.Size, 1);
        if (!Assign(model.Value))
            return false;
        if (Node.Active)
            OnShown();
        return true;
    }

    /// <summary>The row is about to show something else.</summary>
    public virtual void Rest()
    {
        StopTasks();
        Animating = null;
        Model = null;
        Row.Position = Row.Position with { X = 0 };
    }

    /// <summary>The message has just come, and its height is known.</summary>
    public void OnLayoutRebuilt()
    {
        if (Model is not { Status: not ChatModelStatus.Expired } model)
            return;
        Animating?.Stop();
        var (place, width) = (Row.Position.X, Row.Size.X);
        var from = model.Status == ChatModelStatus.Initial ? 0 : _Alignment switch
        {
            UIGuildChatItemAlignment.Right => SlideFrom * width,
            UIGuildChatItemAlignment.Left => -SlideFrom * width,
            _ => 0,
        };
        Animating = StartTask(from != 0
            ? QXAnimator.TweenNumberUnscaled(place + from, place, SlideTime, Ease.OutElastic, x => Row.Position = Row.Position with { X = x })
            : QXAnimator.TweenNumberUnscaled(GrowFrom, 1, GrowTime, Ease.OutBack, size => Node.LocalScale = new(size, size, 1)));
    }

    /// <summary>The profile of the player whom the message is about.</summary>
    public void OnGUIClickUserInfo()
    {
        if (AccID != 0)
            UILobby.Instance?.ShowUserInfoWindow(AccID);
    }

    public void ShowAge() => _Ago?.Text = Ago2String(Lookups.UtcNow - Date);

    /// <summary>How long ago something was, in words.</summary>
    public static string Ago2String(TimeSpan span) =>
        span.TotalMinutes < 1 ? QXLocalization.Get(KSGlobalString.GUILD_TIME_FORMAT) : KSGameTools.TimeSpan2String(span, single: span.TotalHours < 1);

    /// <summary>Fills the row; false when the message is of another kind or lacks something.</summary>
    protected virtual bool Assign(CGuildChatBase chatBase)
    {
        (AccID, Date, ChatType) = (0, chatBase.Date, chatBase.Type);
        ShowAge();
        return true;
    }

    protected virtual void OnShown()
    {
        if (Model is { Status: ChatModelStatus.Expired } && Animating is not { IsRunning: true })
            Animating = StartTask(Go());
    }

    /// <summary>The message is done and leaves the list.</summary>
    protected void SetExpired()
    {
        if (Model is not { Status: not ChatModelStatus.Expired } model)
            return;
        model.Status = ChatModelStatus.Expired;
        Animating?.Stop();
        Animating = StartTask(Go());
    }

    private IEnumerator Go()
    {
        var (model, height) = (Model!, Row.Size.Y);
        UIWindowManager.CatchLateTaps(Node, GoTime);
        if (model.Size > 0)
            yield return QXAnimator.TweenNumberUnscaled(model.Size, 0, GoTime, Ease.InCircular, size =>
            {
                model.Size = size;
                Node.LocalScale = new(size, size, 1);
                ChatHandler?.HandleSizeChangeRequest(Row, height * size);
            });
        yield return null;
        if (ChatHandler?.GetItemIndex(Row) is >= 0 and var index)
            UIGuild.Instance?.ChatUI.SetExpired(index);
    }
}
