using AutoGen;

namespace Quorvex.Game;

/// <summary>One slot for a chest. Its template has a look for each state, and this tells it the state.</summary>
public sealed class UIChestItem : Component
{
    private const string StateParameter = "State";
    private const double ArrivalDelay = 1;

    /// <summary>The arena, and what it costs to open the chest now.</summary>
    [Slot] private Label _Class, m_Price;
    [Slot] private Label _Time;
    [Slot] private UICountdown m_Clock;
    [Slot] private Image m_Progress;
    [Slot] private ChestPrefab _Image;
    [Slot] private Node _TipUnlock;

    /// <summary>Tells how a chest gets here.</summary>
    [Slot] private Node m_Hint;
    [Slot] private Animator _LockImage;
    [Slot] private ClipPlayer _Animation;

    private DateTime _EndDate = DateTime.MaxValue;

    public enum ELockState
    {
        /// <summary>There is no chest.</summary>
        EMPTY,

        /// <summary>Its countdown has not been started.</summary>
        LOCK,

        /// <summary>It can be opened.</summary>
        FINISHED,
        COOLDOWN,
    }

    /// <summary>The player's chest.</summary>
    public CoreID ID { get; private set; } = CoreID.Empty;

    public ChestConfig? Data { get; private set; }

    public ELockState LockState { get; private set; }

    public int ADUnlockTimes { get; private set; }
    public int ADUnlockNum => Data?.ADUnlockNum ?? 0;
    public int ADUnlockSecs => Data?.ADUnlockSecs ?? 0;

    /// <summary>So long the countdown still runs, or would run.</summary>
    public TimeSpan Left => _EndDate == DateTime.MaxValue ? TimeSpan.FromSeconds(Data?.UnlockSecs ?? 0) : _EndDate - Lookups.UtcNow;

    /// <summary>The diamonds for opening it now; -1 without a chest.</summary>
    public int NeedStone => Data is null ? -1 : TimeOut ? 0 : KSChestConfigDataCenter.GetSpeedUpCost((int)Left.TotalSeconds);

    public bool TimeOut => _EndDate <= Lookups.UtcNow;

    /// <summary>Invites the player to start the countdown.</summary>
    public bool TipUnlock { set => _TipUnlock.Active = value; }

    public bool TellsHowToFill { set => m_Hint.Active = value; }

    public Signal<UIChestItem> OnEVTClickChest { get; } = new();
    public Signal OnEVTCooldownEnd { get; } = new();

    public void Assign(CoreID id)
    {
        m_Clock.Stop();
        var chest = ChestEntity.Resolve(id.ID);
        Data = chest is null ? null : ChestConfig.Resolve(chest.Template);
        if (chest is null || Data is null)
        {
            OnReset();
            return;
        }
        (ID, ADUnlockTimes, _Image.ChestType) = (id, chest.ADUnlockTimes, Data.Type);
        _Class.Text = QXLocalization.Get(KSGlobalString.CHEST_CLASS, Math.Min(Data.Arena, KSArenaConfigDataCenter.GetHighestArena()));
        _EndDate = chest.UnlockDate < 1 ? DateTime.MaxValue : KSChestConfigDataCenter.ConvertTimestamp(chest.UnlockDate);
        Turn(_EndDate == DateTime.MaxValue ? ELockState.LOCK : TimeOut ? ELockState.FINISHED : ELockState.COOLDOWN);
        _Time.Text = TimeText(Left);
        if (LockState == ELockState.COOLDOWN)
            m_Clock.Run(_EndDate, Finish, TimeText);
    }

    public void OnReset()
    {
        m_Clock.Stop();
        (ID, Data, ADUnlockTimes, _EndDate) = (CoreID.Empty, null, 0, DateTime.MaxValue);
        Turn(ELockState.EMPTY);
    }

    /// <summary>Waits for a state, as guides do.</summary>
    public IEnumerator WaitOnState(ELockState state)
    {
        while (LockState != state)
            yield return null;
    }

    /// <summary>A new chest falls into its slot, and is heard.</summary>
    public void PlayFadeIn(bool fadeIn)
    {
        if (LockState == ELockState.EMPTY)
            return;
        _Animation.Sample("arrive", fadeIn ? 0 : _Animation.Length("arrive"));
        if (fadeIn)
            Call(ArrivalDelay, Arrive);
    }

    /// <summary>Puts something behind the chest.</summary>
    public void AddBackground(Node template)
    {
        var background = template.Instantiate(_Image.Node.Parent);
        background.PlaceBefore(_Image.Node);
    }

    public void OnGUIFakeClick() => OnEVTClickChest.Raise(this);

    public void OnPointerClick()
    {
        if (LockState != ELockState.EMPTY)
            OnGUIFakeClick();
    }

    private void Arrive()
    {
        if (Data is null)
            return;
        _Animation.Play("arrive");
        UILobby.Instance?.ChestWindow?.PlayChestSound(Data.Type);
    }

    private void Finish()
    {
        Turn(ELockState.FINISHED);
        OnEVTCooldownEnd.Raise();
    }

    private void Turn(ELockState state)
    {
        _TipUnlock.Active &= state == LockState;
        LockState = state;
        _LockImage.Set(StateParameter, (int)state);
        _Image.IsOpen = state == ELockState.FINISHED;
        Node.Get<Button>()?.Enabled = state != ELockState.EMPTY;
    }

    /// <summary>The price and the bar go with it.</summary>
    private string TimeText(TimeSpan left)
    {
        var done = LockState == ELockState.COOLDOWN ? 1 - (float)(left.TotalSeconds / Math.Max(1, Data!.UnlockSecs)) : 0;
        m_Progress.Fill = done;
        m_Price.Text = Text.Of($"{NeedStone:N0} <sprite=1>");
        // Japanese has no short words for the units of time.
        return LockState == ELockState.COOLDOWN && QXLocalization.Instance.Locale == QXLocalization.LANG_JP
            ? QXLocalization.Get(KSGlobalString.PROGRESS_PERCENT, (double)done)
            : KSGameTools.TimeSpan2String(TimeSpan.FromSeconds((int)left.TotalSeconds));
    }
}
