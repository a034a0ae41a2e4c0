/*
 * Fills a row with one request for cards and gathers the player's taps on it. The base class
 * stores the Model, calls the Assign here and then, on an active node, OnShown, which moves the
 * number and shows score and waiting time. A tap that passes CheckDonate raises DonateClickCount
 * in the ChatDonateModel and goes out through ChatHandler.SendTaps. Taps and LastNumber live in
 * the model, because Rest frees the row for another message. Once the number shown reaches
 * NumberMax, SetExpired sends the row away.
 */
using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>A member asks for copies of a card. Quick taps give several at once.</summary>
public sealed class UIGuildChatDonate : UIGuildChatBase
{
    private const double CountTime = 0.2, LastMinute = 60;

    [Slot] private Label _Name, m_Asks, _Owen, _RatioValue, _Cooldown, _DonateNumber, m_Bonus, m_Cost;
    [Slot] private Image _ImgRatio;
    [Slot] private GoodsPicture _ImgCard;
    [Slot] private Button _DonateBtn;
    [Slot] private Node _ShowDonatedImg;
    [Slot] private Label _ShowDonateScore, _ShowDonateRefresh;
    [Slot] private UICountdown m_Clock;
    [Slot] private Portrait m_Portrait;

    private TaskHandle? counting;
    private Card card = null!;
    private CardEntity? own;

    /// <summary>What the player gave to this request before.</summary>
    public int Record { get; private set; }

    /// <summary>The most that he may give to it.</summary>
    public int RecordMax { get; private set; }

    /// <summary>
    /// Already usable inside Assign, as the base class sets Model first; null after Rest.
    /// </summary>
    private ChatDonateModel? Taps => Model as ChatDonateModel;

    private static Account Me => QXClient.Account!;

    public override void Rest()
    {
        base.Rest();
        // The base class has stopped the task, so the handle is merely dropped; the clock has to
        // be stopped separately.
        counting = null;
        m_Clock.Stop();
        _ShowDonatedImg.Active = false;
    }

    /// <summary>Whether the player may give so much, and if not, why.</summary>
    /// <param name="donateScore">His points with these copies.</param>
    /// <param name="record">What he would have given to this request.</param>
    /// <param name="popErrorMessage">Tells him the reason.</param>
    public bool CheckDonate(int donateScore, int record, bool popErrorMessage)
    {
        // The first reason that applies wins, and 0 means allowed. record counts earlier gifts
        // too, so only the difference must be in stock: with Record 2 and one tap waiting, the
        // next tap asks for record 4 and needs own.Count of at least 2.
        var reason = AccID == OwnID ? KSGlobalString.GUILD_DONATE_TO_MYSELF_FAILED
            : own is null ? KSGlobalString.GUILD_DONATE_CARD_NOT_FOUND
            : own.Count < record - Record ? KSGlobalString.GUILD_DONATE_CARD_NOT_ENOUGH
            : KSArenaConfigDataCenter.GetDonateMax(Me.Trophy) < donateScore ? KSGlobalString.GUILD_DONATE_SCORE_NOT_ENOUGH
            : RecordMax < record ? KSGlobalString.GUILD_DONATE_ALREADY_MAX : 0;
        if (reason != 0 && popErrorMessage)
            UIMessage.Hint(reason, RecordMax);
        return reason == 0;
    }

    public void OnGUIDonate()
    {
        // The rest of a full request would only come back.
        if (Taps is not { } model || model.Asked.Number + model.DonateClickCount >= model.Asked.NumberMax)
            return;
        var count = model.DonateClickCount + 1;
        // Neither the score nor Record contains the waiting taps, so each check counts all of them
        // again together with the new one.
        if (!CheckDonate(Me.GuildDonateScore + KSGuildCenter.DonateScore(card.Rarity) * count, Record + count, popErrorMessage: true))
            return;
        model.DonateClickCount = count;
        ShowGiven();
        ChatHandler?.SendTaps();
    }

    public void OnGUIShowDonateRefresh()
    {
        _ShowDonatedImg.Active = !_ShowDonatedImg.Active;
        ShowScore();
    }

    protected override bool Assign(CGuildChatBase chatBase)
    {
        // The base call comes first because it resets AccID to 0. On false the list blanks the row
        // and OnShown is not reached.
        if (!base.Assign(chatBase) || chatBase is not CGuildChatDonate asked || Card.Resolve(asked.CardID) is not { } kind)
            return false;
        (AccID, card, own) = (asked.AccID, kind, Taps?.Own);
        m_Portrait.Show(AccID);
        _ImgCard.Show(kind.ID);
        m_Cost.Text = $"{kind.Cost}";
        _Name.Text = AccID == OwnID ? QXLocalization.Get(KSGlobalString.GUILD_DONATE_YOU) : QXLocalization.FixDynamic(asked.Name!);
        m_Asks.Text = QXLocalization.Get(KSGlobalString.GUILD_DONATE_ASKS, $"<b>{QXLocalization.Get(kind.Name is [var name, ..] ? name.ID : 0)}</b>");
        m_Bonus.Text = $"+{KSGuildCenter.DonateBonus(kind.Rarity)} <sprite=gold>";
        // Copies owned against those the next level takes; the bare count where the card is not
        // owned or has no further level.
        _Owen.Text = own is not null && kind.LookupNextNum(own.Lv) is { } step ? Text.Of($"{own.Count:N0}/{step.Number:N0}") : Text.Of($"{own?.Count ?? 0:N0}");
        Record = asked.Record!.GetValueOrDefault(OwnID);
        RecordMax = KSGuildCenter.RecordMax(Me, kind.Rarity);
        // Has to follow the lines above: CheckDonate reads AccID, own, Record and RecordMax.
        ShowGiven();
        return true;
    }

    protected override void OnShown()
    {
        base.OnShown();
        if (Taps is not { } model)
            return;
        // A count that is still running keeps its old target; a newer number is picked up by a
        // later OnShown.
        if (model.Asked.Number != model.LastNumber)
        {
            if (counting is not { IsRunning: true })
                counting = StartTask(CoNumber(model));
        }
        else
        {
            ShowNumber(model, model.LastNumber);
            if (model.LastNumber >= model.Asked.NumberMax)
                SetExpired();
        }
        ShowScore();
        ShowCooldown();
    }

    private static TimeSpan LeftUntilRefresh => KSChestConfigDataCenter.ConvertTimestamp(Me.GuildDonateRefresh) - Lookups.UtcNow;

    /// <summary>What he has given today, of how much, and when that begins anew.</summary>
    private void ShowScore()
    {
        _ShowDonateScore.Text = QXLocalization.Get(KSGlobalString.GUILD_DONATE_ALREADY_TOTAL, Me.GuildDonateScore, KSArenaConfigDataCenter.GetDonateMax(Me.Trophy));
        _ShowDonateRefresh.Text = LeftUntilRefresh is { Ticks: > 0 } left
            ? QXLocalization.Get(KSGlobalString.GUILD_DONATE_REFRESH_TIME, KSGameTools.TimeSpan2String(left)) : "";
    }

    private void ShowGiven()
    {
        var taps = Taps?.DonateClickCount ?? 0;
        _DonateNumber.Text = Record + taps > 0 ? $"x{Record + taps}" : "";
        // Asks about the next tap, not the last: with Record 2 and one tap the label reads x3 and
        // the check is for 4. Only the look changes, so a tap on the grey button still reaches
        // OnGUIDonate, which tells the reason.
        var allowed = CheckDonate(Me.GuildDonateScore + KSGuildCenter.DonateScore(card.Rarity) * (taps + 1), Record + taps + 1, popErrorMessage: false);
        _DonateBtn.Node.Get<Image>()!.Material = allowed ? null : CardFace.Grey;
        _ImgCard.IsGrey = !allowed && AccID != OwnID;
    }

    /// <summary>
    /// Label and LastNumber take the rounded value while the bar keeps the fraction: 3.4 of 10
    /// gives 3/10 and a fill of 0.34. As LastNumber is stored at each step, an interrupted count
    /// goes on from there.
    /// </summary>
    private void ShowNumber(ChatDonateModel model, float number)
    {
        model.LastNumber = (int)MathF.Round(number);
        _RatioValue.Text = $"{model.LastNumber}/{model.Asked.NumberMax}";
        _ImgRatio.Fill = number / model.Asked.NumberMax;
    }

    private IEnumerator CoNumber(ChatDonateModel model)
    {
        float from = model.LastNumber, to = model.Asked.Number;
        // left falls from 1 to 0, so 1 - left is the progress: from 2 to 6, a left of 0.25 shows
        // 5.
        yield return QXAnimator.TweenNumber(1, 0, CountTime, left => ShowNumber(model, float.Lerp(from, to, 1 - left)));
        if (model.LastNumber >= model.Asked.NumberMax)
            SetExpired();
    }

    /// <summary>A player who has given all he can reads when he can go on. Only the last minute ticks.</summary>
    private void ShowCooldown()
    {
        _Cooldown.Text = "";
        if (Me.GuildDonateScore < KSArenaConfigDataCenter.GetDonateMax(Me.Trophy) || LeftUntilRefresh is not { Ticks: > 0 } left)
            return;
        // With more than 60 seconds left the text is written once and stands until the next
        // OnShown.
        if (left.TotalSeconds <= LastMinute)
            m_Clock.Run(Lookups.UtcNow + left, () => _Cooldown.Text = "", Words);
        else
            _Cooldown.Text = Words(left);

        static string Words(TimeSpan left) => QXLocalization.Get(KSGlobalString.GUILD_DONATE_WAITING_COOLDOWN, KSGameTools.TimeSpan2String(left));
    }
}
