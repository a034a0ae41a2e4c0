namespace Quorvex.Game;

/// <summary>What guides ask of the lobby, and the way into practice with Captain Wick.</summary>
public sealed partial class UILobby
{
    private const double SearchTime = 3, FoundTime = 0.5;

    /// <summary>Comes last, when everything else has been shown to the player.</summary>
    [Slot(Optional = true)] private UIGuide? m_Guide;

    /// <summary>Only in the tutorial's town.</summary>
    [Slot(Optional = true)] private Trainer? m_Trainer;

    public bool IsTraining => m_Trainer is not null;

    /// <summary>Plays a lesson as if it were a match. Nothing of it is remembered.</summary>
    public void Match(TrainingData data) => DoWork(Do_Match(data));

    /// <summary>Plays a lesson again. Nothing of it is remembered.</summary>
    /// <returns>False when it cannot begin now.</returns>
    public bool Exersise(TrainingData data) => DoWork(Do_Exersise(data));

    private static IEnumerator Do_Match(TrainingData data)
    {
        yield return ShowWait(MatchType.NormalGame);
        for (var search = new KSWaitForSecondsRealtime(SearchTime); search.keepWaiting;)
        {
            if (Shown<UIGeneralMatchWindow>() is null)
                yield break;
            yield return null;
        }
        if (Shown<UIGeneralMatchWindow>() is not { } window)
            yield break;
        window.SetImage(1, KSGlobalString.MATCH_SUCCESS);
        window.DisableClose();
        yield return Do_Exersise(data);
    }

    private static IEnumerator Do_Exersise(TrainingData data)
    {
        yield return new KSWaitForSecondsRealtime(FoundTime);
        QXModuleManager.Instance?.LoadTraining(data, isExercise: true);
    }
}
