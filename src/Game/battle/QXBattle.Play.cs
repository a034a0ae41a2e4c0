using Quorvex.Battle;

namespace Quorvex.Game;

// From the opening to the result.
public sealed partial class QXBattle
{
    private bool isPlaying;

    /// <summary>The match is over, and its result has been on the screen for a moment.</summary>
    public Signal Finished { get; } = new();

    /// <summary>The battle is left, and its module goes.</summary>
    public Signal Left { get; } = new();

    protected override void OnFrame()
    {
        HandleBackKey();
        if (!isPlaying) return;
        var seconds = Pause ? 0 : (float)Quorvex.Clock.Delta;
        var state = Clock.Advance(seconds, Quorvex.Clock.Real, !IsOnline || CNetworkManager.isConnected);
        if (IsOnline) Hud.NetworkError(state == ClockState.Stalled);
        World.Pace = Pause || state is ClockState.Stalled ? 0 : 1;
        Scene.Draw(Clock.Fraction, (float)(Quorvex.Clock.Delta * World.Pace));
        // The record of a match that was left ends without a result.
        if (state is not (ClockState.Finished or ClockState.Lost) && !(Data.IsReplay && state == ClockState.Stalled)) return;
        isPlaying = false;
        World.Pace = 1;
        StartTask(state == ClockState.Lost ? Leave(KSGlobalString.CONNECTION_LOW_SPEED) : BattleFinish());
    }

    private IEnumerator OnStart(BattleContent content)
    {
        var visual = Scene.visualScene;
        KSAudioManager.Instance?.PlayBGM(visual.bscom?.m_BattleBGM);
        Sim.PlaceCores();
        if (Data.SkipOpening)
        {
            visual.SkipOpening(Data.StageCenterID);
            visual.ApproachCameraWithSide(Data.MainSide);
        }
        else
        {
            ShowOpening();
            yield return visual.PlayOpening(Data.StageCenterID, Data.MainSide);
            visual.PlayCameraApproach(Data.MainSide);
        }
        if (IsOnline) yield return StartMatch();
        ShowHud();
        Sim.Begin();
        isPlaying = true;
        m_Trainer?.Initial();
    }
}
