using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// What lies over the field: time, crowns, players, hands and banners. It takes the touches that no card takes, and shows a
/// battle without ever changing it.
/// </summary>
public sealed class QXBattleHUD : Component, IPointerDown, IDrag, IPointerUp
{
    private const double SignalLossShownAfter = 0.5;

    [Slot] private CrownCounter m_OppGoal, m_MyGoal;
    [Slot] private QXBattleScoreGet m_ScoreGet;
    [Slot] private Label m_Time;

    /// <summary>Plays once the last second is over.</summary>
    [Slot] private ClipPlayer m_TimeUp;
    [Slot(Optional = true)] private UILocalizationText? m_TimeTitle;
    [Slot] private int m_ExtraTimeStringID;
    [Slot(Optional = true)] internal QXEmojiSystem? m_Emotes;
    [Slot] private QXBattleMessage m_Message;
    [Slot] private Node m_AlarmFrame;

    /// <summary>Tells that crystals come twice as fast.</summary>
    [Slot] private Node m_CrystalFactor;
    [Slot] private Group m_Group;

    /// <summary>The word at the start. It plays when the HUD comes.</summary>
    [Slot(Optional = true)] internal Node? m_Go;
    [Slot] private Image m_NetworkError;
    [Slot(Optional = true)] private Sound? m_SignalLostSound;
    [Slot(Optional = true)] private QXBattleWatchHUD? m_Watch;

    // Copied for each unit and card that needs one.
    [Slot] internal QXBattlePointBar[] m_MyHPBar = [], m_OppHPBar = [], m_AllyHPBar = [], m_ShieldPointBar = [], m_FusionPointBar = [];
    [Slot] internal QXDelpoyBar m_MyDelpoyBar, m_OppDelpoyBar;
    [Slot] internal QXDeployCardInfo m_DeployCardInfo;
    [Slot] internal QXPopResource m_PopResource;
    [Slot] internal QXBattleCard m_CardTemplate;
    [Slot] internal QXHumanRaceCard m_HumanCardTemplate;
    [Slot] internal QXDevilRaceCard m_DevilCardTemplate;
    [Slot] internal QXFusionRaceCard m_FusionCardTemplate;

    /// <summary>Parent of small bars, and of large ones with all that belongs to deploying.</summary>
    [Slot] internal UiNode m_PointRoot;
    [Slot] internal UiNode m_PointRoot2;

    // By place on the screen.
    [Slot(Optional = true)] private UIBattleOpeningPlayer[] m_PlayerInfoSets = [];
    [Slot(Optional = true)] private QXBattleCardSlotSet[] m_CardSlotSets = [];
    [Slot(Optional = true)] private QXBattleCrystalSet[] m_CrystalSets = [];
    [Slot(Optional = true)] internal CardFace? m_DeployHintCard;

    private DelayedCall? signalLoss;
    private int shownSeconds = -1;

    public QXBattleMessage Message { get; private set; } = null!;

    public int RoadGoal { set => m_OppGoal.Count = value; }
    public int HomeGoal { set => m_MyGoal.Count = value; }

    public TimeSpan RemainTime
    {
        set
        {
            if (shownSeconds == (int)value.TotalSeconds)
                return;
            shownSeconds = (int)value.TotalSeconds;
            m_Time.Text = TimeText(value);
        }
    }

    public Color TimeColor { set => m_Time.Color = value; }
    public bool interactable { set => m_Group.Blocks = m_Group.Interactable = value; }
    public bool networkError { set => m_NetworkError.Enabled = value; }

    /// <summary>
    /// A player's place on the screen: 0 the viewer, 1 who sits opposite, 2 the partner, 3 the other opponent. Everything
    /// here that exists once for each player is sorted so.
    /// </summary>
    public static int ConvertPlayerIDToArrayIndex(QXBattlePlayerID id) => PlaceOf(id, QXBattleData.Instance.MainID);

    internal static int PlaceOf(QXBattlePlayerID id, QXBattlePlayerID viewer) =>
        id == viewer ? 0 : id.Side == viewer.Side ? 2 : id.IndexOfSide == 0 ? 1 : 3;

    internal static string TimeText(TimeSpan time) => $"{(int)time.TotalMinutes}:{time.Seconds:00}";

    public UIBattleOpeningPlayer? GetPlayerInforSet(QXBattlePlayerID id) => At(m_PlayerInfoSets, id);
    public QXBattleCardSlotSet? GetCardSlotSet(QXBattlePlayerID id) => At(m_CardSlotSets, id);
    public QXBattleCrystalSet? GetCrystalSet(QXBattlePlayerID id) => At(m_CrystalSets, id);

    public void ShowAlarm(bool show) => m_AlarmFrame.Active = show;

    /// <summary>Lets a crown fly from a point of the screen to the counter of a side: 0 the viewer's, 1 the other.</summary>
    public void PerformGoal(System.Numerics.Vector2 screenPos, int side, int goalValue, Action landed) =>
        m_ScoreGet.Perform(screenPos, side == 0 ? m_MyGoal : m_OppGoal, side, goalValue, landed);

    public void OnExtraGame()
    {
        ShowAlarm(true);
        TimeColor = new(1, 0.36f, 0.36f, 1);
        m_TimeTitle?.StringID = m_ExtraTimeStringID;
    }

    public void TimeUp() => m_TimeUp.Play();

    public void DeployCard(QXBattlePlayerID id, QXBattleData.Card card) => m_Watch?.OnDeploy(ConvertPlayerIDToArrayIndex(id), card);

    public void Refresh() => m_Watch?.Refresh();

    /// <summary>Shows the sign for missing turns, but not for every short wait.</summary>
    public void NetworkError(bool isEnable)
    {
        if (isEnable)
        {
            if (signalLoss is not { IsPending: true } && !m_NetworkError.Enabled)
                signalLoss = Call(SignalLossShownAfter, LoseSignal);
            return;
        }
        signalLoss?.Cancel();
        networkError = false;
    }

    /// <summary>A chosen card can be dragged out of any point of the field. Spectators get their buttons.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
        if (QXBattleData.Instance.IsOnlooking)
            QXBattle.Instance?.playControl?.OnPointerDown(pointer);
        if (Selected is not { } card)
            return;
        card.PointerToOrigin();
        card.OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        pointer.Dragged = Selected?.Node;
        Selected?.OnDrag(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (Selected is { } card)
        {
            if (pointer.Dragged != card.Node)
                card.OnEndDrag(pointer);
        }
        else if (QXBattleData.Instance is { IsWatch: false, IsReplay: false } && QXBattle.Instance is { Sim.State: not State.FINISH }
            && FieldRay.Hit(pointer.Position) is not null)
            Message.ShowMessageImmediate(QXBattleMessage.Animations.SelectCard, QXLocalization.Get(KSGlobalString.BATTLE_PLS_SELECT_CARD));
    }

    /// <summary>The module has moved the battle on by now.</summary>
    protected override void OnFrame()
    {
        if (QXBattle.Instance is not { Hands: { } hands, Bars: { } bars, Sim: { } sim })
            return;
        hands.Refresh();
        bars.GiveWay();
        RemainTime = TimeSpan.FromSeconds(MathF.Ceiling(Math.Max(0, sim.LeftTime.ToFloat())));
        m_CrystalFactor.Active = sim.State is State.DOUBLE or State.EXTRA;
    }

    protected override void OnCreate()
    {
        Message = m_Message.Instantiate(Node);
        // Messages lie under the open picker.
        if (m_Emotes is not null)
            Message.Node.PlaceBefore(m_Emotes.Node);
        m_AlarmFrame.Active = networkError = false;
    }

    private void LoseSignal()
    {
        networkError = true;
        KSAudioManager.Instance?.PlaySound(m_SignalLostSound);
    }

    private static QXBattleCard? Selected => QXBattle.Instance?.Hands.selectedCard;

    private static T? At<T>(T[] players, QXBattlePlayerID id) where T : class =>
        ConvertPlayerIDToArrayIndex(id) is var place && place < players.Length ? players[place] : null;
}
