using AutoGen;

namespace Quorvex.Game;

/// <summary>The tasks of the day, each a lantern on a rope, until the server gives new ones at midnight.</summary>
public sealed class UIDaily : UITaskTab
{
    /// <summary>Clocks differ, and the server may not answer.</summary>
    private const double TryPause = 30;

    [Slot] private UICountdown _CountDownLabel;
    [Slot] private Label m_LanternText;
    [Slot] private Node[] m_Lanterns = [];

    private double lastTry = -TryPause;
    private DelayedCall? nextTry;

    protected override EAchievementType Kind => EAchievementType.Daily;

    public override void Assign()
    {
        base.Assign();
        var done = Entities.Count(static task => task.Done || task.HasReward);
        m_LanternText.Text = QXLocalization.Get(KSGlobalString.DAILY_LANTERNS, done, Entities.Count);
        for (var i = 0; i < m_Lanterns.Length; i++)
            m_Lanterns[i].Active = i < done;
        if (Entities is [{ } first, ..])
            _CountDownLabel.Run(KSChestConfigDataCenter.ConvertTimestamp(first.Refresh), AskForNewDay, static left =>
                QXLocalization.Get(KSGlobalString.DAILY_DAILY_REFRESH, KSGameTools.TimeSpan2String(left)));
    }

    public void StopCountdown() => _CountDownLabel.Stop();

    protected override void Show(UIRowList list) => list.Show(Entities, static (UIDailyItem row, AchievementEntity task) => row.Assign(task));

    private void AskForNewDay()
    {
        var wait = Math.Max(1, lastTry + TryPause - Clock.Real);
        nextTry?.Cancel();
        nextTry = Call(wait, () =>
        {
            lastTry = Clock.Real;
            UILobby.Instance?.GetPlayerUpdateInfo(Assign);
        });
    }
}
