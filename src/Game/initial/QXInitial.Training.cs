namespace Quorvex.Game;

// How far the player has come in the tutorial.
public sealed partial class QXInitial
{
    /// <summary>Where a newcomer begins. Without it there is no tutorial.</summary>
    [Slot] private TrainingData? m_InitialTrainingSettings;

    /// <summary>Where somebody goes on who has got a tutorial chest on another device. The first that fits counts.</summary>
    [Slot] private TrainingDataResume[] m_TrainingResumeList = [];

    public sealed class TrainingDataResume
    {
        public int ChestID;
        public TrainingData ResumeTo = new();
    }

    /// <summary>A new device learns from the account how far its player is.</summary>
    private void InitTraining()
    {
        if (m_InitialTrainingSettings is not null)
            QXModuleManager.SavedTraining = StoredSavePoint() ?? ResumePoint() ?? m_InitialTrainingSettings;
    }

    /// <summary>One that cannot be played is forgotten, or the game would never start again.</summary>
    private static TrainingData? StoredSavePoint()
    {
        if (Prefs.Get(KSGlobalDefine.PLAYERPREFS_TRAINING) is not { Length: > 0 } text)
            return null;
        if (Json.TryRead<TrainingData>(text, out var stored) && stored is not null && (stored.Finished || IsPlayable(stored)))
            return stored;
        Log.Error($"[{nameof(QXInitial)}] the tutorial cannot go on at {text}");
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_TRAINING);
        return null;
    }

    private static bool IsPlayable(TrainingData point) =>
        ResourceBundle.Load<QXModule>("mod/" + point.ModuleName)?.Node.GetBelow<TrainingBehaviour>(inactive: true) is { StepCount: var steps }
        && point.Step >= 0 && point.Step < steps;

    private TrainingData? ResumePoint()
    {
        var given = (QXClient.Account?.TutorialRecord ?? "").Split(',');
        return Array.Find(m_TrainingResumeList, entry => given.Contains($"{entry.ChestID}"))?.ResumeTo;
    }
}
