namespace Quorvex.Game;

// A battle of the tutorial.
public sealed partial class QXBattle
{
    /// <summary>Only in the tutorial's module.</summary>
    [Slot(Optional = true)] private Trainer? m_Trainer;

    /// <summary>Nobody leaves the school by leaving a lesson: it begins anew, unless it is passed over.</summary>
    private static (int Question, int Yes) QuitTexts(bool isSkipped) =>
        isSkipped ? (KSGlobalString.TUTORIAL_SKIP_ASK, KSGlobalString.TUTORIAL_SKIP)
        : QXModuleManager.Training is { Finished: false } && !QXModuleManager.IsExerciseTraining ? (KSGlobalString.TUTORIAL_AGAIN_ASK, KSGlobalString.TUTORIAL_AGAIN)
        : (KSGlobalString.BATTLE_QUIT_SINGLE, KSGlobalString.QUIT_LEAVE);
}
