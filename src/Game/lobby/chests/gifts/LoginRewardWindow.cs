using AutoGen;

namespace Quorvex.Game;

/// <summary>A page of the calendar: today's gift gets its stamp and is given, then tomorrow's shows itself.</summary>
public abstract class LoginRewardWindow : UIGenericWindow, IPointerDown
{
    private const double HighlightTime = 1, StampTime = 0.25, TouchDelay = 0.5;

    /// <summary>The places of a page.</summary>
    [Slot] private LoginRewardGift[] m_Gifts;
    [Slot] private Label m_SubTitleText;

    // Today's gift, large.
    [Slot] private Node m_GetObject;
    [Slot] private GoodsPicture m_GetImage;
    [Slot] private Label m_NumOfGetText;

    // The next one.
    [Slot] private Node m_NextObject;
    [Slot] private GoodsPicture m_NextImage;
    [Slot] private Label m_NumOfNextText;

    [Slot] private Sound m_ClipOnOpen, m_ClipOnStamp, m_ClipOnHighlight;

    private LoginRewardInfo m_Info;
    private bool m_Touched;

    public void Show(bool isNewbieLoginReward)
    {
        Show();
        Assign(isNewbieLoginReward);
    }

    /// <summary>Fills the page, and begins to give.</summary>
    public void Assign(bool isNewbieLoginReward)
    {
        if (KSLoginRewardDataCenter.GetCurrentInfo(m_Gifts.Length, isNewbieLoginReward) is not { } info || info.CurrentCycle[info.CurrentIndex] is null)
        {
            Close();
            return;
        }
        m_Info = info;
        for (var i = 0; i < m_Gifts.Length; i++)
            m_Gifts[i].Assign(info.CurrentCycle, i, stamp: i < info.CurrentIndex);
        (m_GetObject.Active, m_NextObject.Active) = (false, false);
        var today = info.CurrentCycle[info.CurrentIndex]!;
        m_TitleText?.Text = TitleOf(today, isNewbieLoginReward);
        m_SubTitleText.Text = QXLocalization.Get(today.SubTitleID != 0 ? today.SubTitleID : DefaultItem(isNewbieLoginReward)?.SubTitleID ?? 0);
        StartTask(Reactive(today));
    }

    /// <summary>A touch anywhere goes on.</summary>
    public void OnPointerDown(PointerEvent pointer) => Touch();

    public void Touch() => m_Touched = true;

    protected override IEnumerator OnFade(bool isOpen)
    {
        if (!isOpen)
            return base.OnFade(isOpen);
        m_CanvasGroup.Alpha = 1;
        return Enumerable.Empty<object>().GetEnumerator();
    }

    private bool IsGiftLeft => m_Info.IsNewbieLoginReward
        ? KSLoginRewardDataCenter.IsCurrentlyHasNewbieLoginReward() : KSLoginRewardDataCenter.IsCurrentlyHasRepeatLoginReward();

    private IEnumerator Reactive(LoginRewardItem today)
    {
        var tile = m_Gifts[m_Info.CurrentIndex];
        Play(m_ClipOnOpen);
        tile.Highlight(true);
        yield return new KSWaitForSecondsRealtime(HighlightTime);
        Play(m_ClipOnStamp);
        tile.Stamp();
        yield return new KSWaitForSecondsRealtime(StampTime);

        yield return PlayGet(() => LoginRewardGift.Show(m_GetImage, today), LoginRewardGift.GetCountText(today));
        // A chest with many things is opened by its own window; one with a single thing shows it here.
        var isOneThing = today.DisplayType == ELoginRewardDisplay.RANDOM_ITEM;
        yield return UILobby.TakeLoginGift(m_Info.IsNewbieLoginReward, showsChest: !isOneThing);
        m_GetObject.Active = false;
        if (IsGiftLeft)
        {
            Close();
            yield break;
        }
        while (UILobby.Instance is { IsRevealing: true })
            yield return null;
        if (isOneThing)
            foreach (var reward in RewardList.Of(QXClient.ChestResult))
                yield return PlayGet(() => m_GetImage.Show(reward.What), UIReward.Amount(reward, reward.Num));
        m_GetObject.Active = false;

        tile.Highlight(false);
        if (m_Info.NextItem is { } next)
        {
            if (m_Info.CurrentIndex + 1 < m_Gifts.Length)
                m_Gifts[m_Info.CurrentIndex + 1].Highlight(true);
            LoginRewardGift.Show(m_NextImage, next);
            m_NumOfNextText.Text = LoginRewardGift.GetCountText(next) is { Length: > 0 } count ? count : LoginRewardGift.GetChestName(next);
            Play(m_ClipOnHighlight);
            m_NextObject.Active = true;
            yield return WaitForTouch(() => IsGiftLeft); // since midnight it is no longer tomorrow's
        }
        Close();
    }

    private IEnumerator PlayGet(Action picture, string count)
    {
        Play(m_ClipOnHighlight);
        m_GetObject.Active = true;
        picture();
        m_NumOfGetText.Text = count;
        m_NumOfGetText.Node.Parent!.Active = count.Length > 0;
        yield return WaitForTouch();
    }

    /// <summary>Touches that come too early were not meant for this.</summary>
    private IEnumerator WaitForTouch(Func<bool>? isOver = null)
    {
        yield return new KSWaitForSecondsRealtime(TouchDelay);
        m_Touched = false;
        while (!(m_Touched || Keys.Accept) && isOver?.Invoke() != true)
            yield return null;
    }

    private static string TitleOf(LoginRewardItem today, bool isNewbie) => QXLocalization.Get(
        !isNewbie ? KSGlobalString.LOGIN_REWARD_MONTHLY_TITLE - 1 + Lookups.UtcNow.Month
        : today.TitleID != 0 ? today.TitleID : DefaultItem(isNewbie)?.TitleID ?? 0);

    /// <summary>The first day has the words for all that have none.</summary>
    private static LoginRewardItem? DefaultItem(bool isNewbie) =>
        LoginRewardItem.Resolve(isNewbie ? KSGameConfigDataCenter.GConfig.LoginRewardNewbie : KSGameConfigDataCenter.GConfig.LoginRewardRepeat);

    private static void Play(Sound clip) => KSAudioManager.Instance?.PlaySound(clip);
}
