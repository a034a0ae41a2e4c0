using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// Shows who won, and what that brought. Its animation calls <see cref="OnAnimationEvent_PerformPlayer"/>; only after that, and
/// after the rewards, does a tap lead out of the battle.
/// </summary>
public sealed partial class UIBattleResult : Component, IPointerDown
{
    private const double PlayersTime = 2, RewardTime = 1;

    [Slot] private Animator m_ResultAnimator;

    /// <summary>For a victory, a defeat and a draw.</summary>
    [Slot] private Node[] m_Titles = [];
    [Slot] private Label[] m_TitleTexts = [];

    /// <summary>By place on the screen.</summary>
    [Slot] private UIBattleResultPlayer[] m_Players = [];
    [Slot] private UIBattleReward m_Reward;
    [Slot(Optional = true)] private UIBattleTrohyReward? m_TrophyReward;

    /// <summary>Asks for the tap that ends it.</summary>
    [Slot] private Node m_TapHint;
    [Slot(Optional = true)] private Sound? m_VictoryClip, m_LoseClip, m_DrewClip, m_RewardClip;

    private bool m_Ended, m_HasReward, isLeaving;

    public void Show()
    {
        var data = QXBattleData.Instance;
        var (main, rival) = (data.MainGoal, data.RivalGoal);
        Node.Active = true;
        m_Ended = m_TapHint.Active = false;
        for (var seat = 0; seat < data.PlayerCount; seat++)
        {
            var player = data.Players[seat];
            var (own, other) = player.PlayerID.Side == data.MainSide ? (main, rival) : (rival, main);
            if (QXBattleHUD.ConvertPlayerIDToArrayIndex(player.PlayerID) is var place && place < m_Players.Length)
                m_Players[place].ResetContent(player, own, own > other, own < other);
        }
        for (var place = data.PlayerCount; place < m_Players.Length; place++)
            m_Players[place].Node.Active = false;
        m_HasReward = m_Reward.Refresh();
        if (data.IsAffectTrophy)
            m_TrophyReward?.Show();
        if (data.IsMatch && main > rival)
            StartTask(AskForBonus());
        m_Titles[Outcome].Active = true;
        if (data.IsOfOthers && Winners is { Length: > 0 } winners)
            m_TitleTexts[Outcome].Text = winners.Length == 1
                ? QXLocalization.Get(KSGlobalString.BATTLE_PLAYER_WINS, NameOf(winners[0]))
                : QXLocalization.Get(KSGlobalString.BATTLE_PLAYERS_WIN, NameOf(winners[0]), NameOf(winners[1]));
        EnterStage();
        KSAudioManager.Instance?.PlayBGM(Outcome switch { 0 => m_VictoryClip, 1 => m_LoseClip, _ => m_DrewClip });
    }

    /// <summary>The screen has come in: the players' rows play.</summary>
    public void OnAnimationEvent_PerformPlayer()
    {
        foreach (var player in m_Players)
            player.Perform();
        StartTask(Present());
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!m_HasAdReward) Leave();
        else if (m_Ended) OfferBonus();
    }

    /// <summary>Once, and only after everything was shown.</summary>
    public void Leave()
    {
        if (!m_Ended || isLeaving)
            return;
        isLeaving = true;
        countdown?.Stop();
        QXBattle.Instance?.LeaveResult();
    }

    private static string NameOf(QXBattleData.Player player) => QXLocalization.FixDynamic(player.Name);

    private IEnumerator Present()
    {
        yield return new Seconds(PlayersTime);
        if (m_HasReward)
        {
            m_ResultAnimator.SetTrigger("REWARD");
            KSAudioManager.Instance?.PlaySound(m_RewardClip);
            yield return new Seconds(RewardTime);
        }
        m_Ended = m_TapHint.Active = true;
    }
}
