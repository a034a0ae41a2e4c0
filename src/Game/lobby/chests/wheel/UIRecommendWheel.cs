using AutoGen;
using Prizes = (System.Collections.Generic.List<Quorvex.KSFortuneWheelResult> results, Quorvex.EFortuneWheelType wheelType);

namespace Quorvex.Game;

/// <summary>The wheel of the player's arena. The server draws the prize, and the wheel stops there; a touch takes it there at once.</summary>
[Window("WHEEL_WINDOW")]
public sealed class UIRecommendWheel : UIGenericWindow, IPointerDown
{
    private const int ManyTurns = 10, Rounds = 5;
    private const double SpinTime = 4;

    [Slot] private UIFortuneWheelIcon[] _WheelIcons;
    [Slot] private Node m_Disc;
    [Slot] private Label _Tickets;

    /// <summary>What one turn costs, and ten at once.</summary>
    [Slot] private Label _Ticket1, _Ticket10;
    [Slot] private Button m_Play1, m_Play10;

    // What was won by one turn, and by ten.
    [Slot] private Node _Result1, _Result10;
    [Slot] private Sound[] _ResoultAudio;
    [Slot] private Sound _TicketAudio, m_TurnAudio;

    private TaskHandle? spin;
    private bool isHurried;

    /// <summary>What was won while nobody waited for the wheel to stop.</summary>
    private Prizes? unseen;

    public FortuneWheel? Record { get; private set; }

    public void Assign()
    {
        Refresh();
        if (Record is null)
            return;
        OnGUIReturn();
        Show();
        if (unseen is { } won)
            ShowPrizes(won);
    }

    public void OnPointerDown(PointerEvent pointer) => isHurried = true;

    public void OnGUIPlay1() => Play(EFortuneWheelType.Single, 1);

    public void OnGUIPlay10() => Play(EFortuneWheelType.Multiple, ManyTurns);

    public void OnGUIShowRewardDetail() => UILobby.Instance?.ShowRecommendRewardDetail();

    /// <summary>Back from the prizes to the wheel.</summary>
    public void OnGUIReturn()
    {
        (_Result1.Active, _Result10.Active) = (false, false);
        m_Play1.Interactable = m_Play10.Interactable = true;
    }

    protected override void OnCreate()
    {
        this.Follow(Refresh);
        UILobby.Instance?.OnNetFortuneWheelResult.Add(OnNetFortuneWheelResult);
    }

    /// <summary>A new season can take the player to the wheel of another arena.</summary>
    private void Refresh()
    {
        Record = KSArenaConfigDataCenter.GetWheel(QXClient.Account?.Trophy ?? 0);
        for (var i = 0; Record is not null && i < _WheelIcons.Length; i++)
        {
            _WheelIcons[i]._Img.Sprite = KSSpriteManager.GetSprite(Record.getAttribute($"Icon{i + 1}").ToString());
            _WheelIcons[i]._Num.Text = AmountOf(i + 1);
        }
        var (tickets, price) = (QXClient.Account?.Tickets ?? 0, Record?.TicketNumber ?? 0);
        _Tickets.Text = Text.Of($"{tickets:N0}");
        _Ticket1.Text = KSGameTools.Price(price, tickets, "ticket");
        _Ticket10.Text = KSGameTools.Price(price * ManyTurns, tickets, "ticket");
    }

    private void Play(EFortuneWheelType type, int turns)
    {
        if (Record is null)
            return;
        if (QXClient.Account?.Tickets < Record.TicketNumber * turns)
            UIMessage.Hint(KSGlobalString.RECOMMEND_ERROR_FORTUNEWHEEL_COST);
        else if (UILobby.Instance?.FortuneWheelExec(type) == true)
            PlaySound(_TicketAudio);
    }

    private void OnNetFortuneWheelResult(Prizes won)
    {
        if (won.results.Count == 0)
            return;
        unseen = won;
        if (!isShown)
            return;
        spin?.Stop();
        spin = StartTask(CoPlayAnimation(won));
    }

    private IEnumerator CoPlayAnimation(Prizes won)
    {
        m_Play1.Interactable = m_Play10.Interactable = isHurried = false;
        PlaySound(m_TurnAudio);
        var target = 360f / _WheelIcons.Length * FieldOf(won.results[^1].ChestID);
        var turn = QXAnimator.TweenNumberUnscaled(m_Disc.LocalEulerAngles.Z % 360, target - 360 * Rounds, SpinTime, SlowDown, Turn);
        while (!isHurried && turn.MoveNext())
            yield return null;
        Turn(target);
        ShowPrizes(won);

        void Turn(float angle) => m_Disc.LocalEulerAngles = new(0, 0, angle);
    }

    private void ShowPrizes(Prizes won)
    {
        unseen = null;
        var panel = won.wheelType == EFortuneWheelType.Single ? _Result1 : _Result10;
        using var rewards = won.results.SelectMany(RewardList.Of).GetEnumerator();
        foreach (var row in panel.GetAllBelow<UIReward>(inactive: true))
            row.Assign(rewards.MoveNext() ? rewards.Current : null);
        panel.Active = true;
        PlaySound(_ResoultAudio[(int)won.wheelType]);
    }

    /// <summary>How much of its thing the prize of a field holds; nothing where the picture says enough.</summary>
    private string AmountOf(int field)
    {
        if (PrizeOf(field) is not { } chest)
            return "";
        var (text, format) = Record!.getAttribute($"Type{field}").ToInt32() switch
        {
            1 => ($"{chest.Total}", "x{0:N0}"),
            2 => (chest.Resource, "{0:N0}"),
            3 => (chest.StoneNum, "{0:N0}"),
            4 => (chest.ChipNum, "x{0:N0}"),
            _ => ("", ""),
        };
        return RecordTexts.TryNumber(text, out var number) && number > 0 ? Text.Format(format, number) : "";
    }

    private int FieldOf(int chest)
    {
        for (var i = 0; i < _WheelIcons.Length; i++)
            if (PrizeOf(i + 1)?.SerialNumber == chest)
                return i;
        return 0;
    }

    private ChestConfig? PrizeOf(int field) =>
        Record!.getAttribute($"Reward{field}").ToCoreIDs() is [var chest, ..] ? ChestConfig.Resolve(chest.ID) : null;

    private static float SlowDown(float t) => 1 - MathF.Pow(1 - t, 3);

    private static void PlaySound(Sound clip) => KSAudioManager.Instance?.PlaySound(clip);
}
