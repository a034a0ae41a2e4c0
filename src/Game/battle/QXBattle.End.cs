using Quorvex.Battle;

namespace Quorvex.Game;

// The match is decided: its last moment is seen to the end, then the result comes.
public sealed partial class QXBattle
{
    private const double ResultDelay = 1.8, SlowTime = .8, CheerAfter = .4;

    private IEnumerator BattleFinish()
    {
        var since = Quorvex.Clock.Real;
        Quorvex.Clock.Scale = 1;
        if (Sim.State == State.FINISH) StartTask(ShowEnd());
        Turns.ClearUserAction();
        Turns.Add(KSMatchOverAction.Create());
        Turns.SendAction();
        if (Data.IsMatch) yield return WaitForResult();
        else Turns.SyncActions = false;
        m_Trainer?.Finish(Data.MainGoal > Data.RivalGoal);
        yield return new Seconds(Math.Max(0, ResultDelay - (Quorvex.Clock.Real - since)));
        World.Pace = 1;
        if (Data.HasError) yield return OnError(QXLocalization.Get(KSGlobalString.MATCH_BATTLES_DIFFER));
        ShowResult();
        Finished.Raise();
    }

    /// <summary>Either the clock stops all, or the last core falls at half pace.</summary>
    private IEnumerator ShowEnd()
    {
        if (m_GUIResult is not null) StartTask(m_GUIResult.Rehearse());
        if (Sim.LeftTime <= 0)
        {
            World.Pace = 0;
            Hud.TimeUp();
            yield break;
        }
        World.Pace = .5;
        Scene.visualScene.MoveCloser();
        yield return new Seconds(CheerAfter);
        Scene.Celebrate(Data.MainGoal > Data.RivalGoal ? Data.MainSide : Data.OppSide);
        yield return new Seconds(SlowTime - CheerAfter);
        World.Pace = 1;
    }
}
