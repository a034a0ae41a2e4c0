using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>Cards that members ask for and give, and the gold that giving brings.</summary>
public sealed partial class UIGuildChat
{
    private const double TapTime = 0.2, CoinTime = 0.7;

    [Slot] private ClipPlayer[] _5CoinObjects = [];
    [Slot] private Button _DonateRequestBtn;
    [Slot] private UICountdown _DonateRequestRefresh;
    [Slot] private Node _DonateRequestTimer;

    private DelayedCall? sending;

    /// <summary>From then on the player may ask for cards again.</summary>
    public DateTime DonateRequestRefreshTime { get; private set; } = DateTime.MinValue;

    public void OnGUIDonateRequest()
    {
        if (DonateRequestRefreshTime > Lookups.UtcNow)
        {
            UIMessage.Hint(KSGlobalString.GUILD_REQUEST_WAITING);
            return;
        }
        UILobby.Instance?.ShowCardBackpack();
        AddLatestNews = false;
    }

    /// <summary>Taps of one moment go to the server as one gift.</summary>
    public void SendTaps()
    {
        if (sending is not { IsPending: true })
            sending = Call(TapTime, GiveTapped);
    }

    /// <summary>Shows a gain after some time, if the player still looks and there is a free coin.</summary>
    private void Pop5Coin(string str, double sec)
    {
        if (!Node.IsActive || Array.Find(_5CoinObjects, static coin => !coin.Node.Active) is not { } free)
            return;
        free.Node.Active = true;
        free.Node.LocalScale = default;
        free.Node.GetBelow<Label>(inactive: true)?.Text = str;
        StartTask(CoPop(free, sec));
    }

    /// <summary>One gift after the other. Taps count until the answer to theirs is there, so nobody taps more than he may give.</summary>
    private void GiveTapped()
    {
        if (_ChatBaseCache.OfType<ChatDonateModel>().FirstOrDefault(static model => model.DonateClickCount > 0) is not { } model)
            return;
        var taps = model.DonateClickCount;
        UILobby.Instance?.GuildDonate(model.Asked.AccID, model.Own?.SerialNumber ?? 0, taps, () => model.DonateClickCount -= taps);
        SendTaps();
    }

    private static IEnumerator CoPop(ClipPlayer coin, double sec)
    {
        yield return new Seconds(sec);
        coin.Play();
        while (coin.IsPlaying())
            yield return null;
        coin.Node.Active = false;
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

    private void OnEVTnGuildDonate((int num, int cardID, CGuildChatDonate chat) gift)
    {
        var bonus = KSGuildCenter.DonateBonus(AutoGen.Card.Resolve(gift.chat.CardID)?.Rarity ?? 0);
        for (var i = 1; i <= gift.num; i++)
            Pop5Coin($"+{bonus}", i * CoinTime);
    }
}
