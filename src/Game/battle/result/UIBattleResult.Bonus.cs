using Quorvex.Battle;

namespace Quorvex.Game;

// After a victory of his own, the player may watch a video for something more.
public sealed partial class UIBattleResult
{
    private const int AfterVictory = 1;

    [Slot] private UIBattleAdReward m_AdReward;

    private bool m_HasAdReward, isOffered;

    /// <summary>Before it runs nobody has read the offer: what is tapped then was meant for the result.</summary>
    private TaskHandle? countdown;

    /// <summary>The offer has come in.</summary>
    public void OnAnimationEvent_ADRewardCountDown() => countdown = StartTask(CountDown());

    public void OnPlayAdButtonClick()
    {
        if (countdown is null || KSADManager.IsShowing || isLeaving) return;
        countdown.Stop();
        KSADManager.Instance?.ShowAD(TakeBonus, Leave);
    }

    public void OnCancelButtonClick()
    {
        if (countdown is not null) Leave();
    }

    private void TakeBonus()
    {
        QXBattleData.Instance.CacheAdResult();
        QXBattleData.Instance.HasOfferedBonus = false; // in its place comes what it has brought
        Leave();
    }

    /// <summary>Takes the place of the first tap that would have ended the battle.</summary>
    private void OfferBonus()
    {
        if (isOffered) return;
        isOffered = QXBattleData.Instance.HasOfferedBonus = true;
        m_TapHint.Active = false;
        m_ResultAnimator.SetTrigger("AD");
        if (!m_HasReward) m_ResultAnimator.SetTrigger("NO_REWARD");
    }

    /// <summary>One thing comes by itself between two battles, and the day's gift in the town goes first.</summary>
    private IEnumerator AskForBonus()
    {
        QXClient.lastPreviewAdRewards = null;
        if (KSLoginRewardDataCenter.IsCurrentlyHasNewbieLoginReward() || KSLoginRewardDataCenter.IsCurrentlyHasRepeatLoginReward()) yield break;
        if (KSADManager.Instance is not { } videos || !videos.IsAdAvailable()) yield break;
        var query = QXClient.QueryAdRewards(QXClient.Account?.ID.ID ?? 0, AfterVictory);
        yield return query;
        if (query.isError) Log.Write(query.isLostConnection ? "QueryAdRewards is lost connection" : "QueryAdRewards is error");
        else if (query.data is not { Rewards.Count: > 0 } offer) Log.Write("QueryAdRewards Succeed but no rewards data");
        else
        {
            QXClient.lastPreviewAdRewards = offer;
            m_AdReward.ShowADReward(offer.Rewards);
            m_HasAdReward = true;
        }
    }

    private IEnumerator CountDown()
    {
        for (var time = KSGameConfigDataCenter.GConfig.ADWaitingTime; time >= 0; time--)
        {
            m_AdReward.SetRemainTime(time);
            yield return new Seconds(1);
        }
        Leave();
    }
}
