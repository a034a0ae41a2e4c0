namespace Quorvex.Game;

/// <summary>The tutorial's modules and how far the player has come in them.</summary>
public sealed partial class QXModuleManager
{
    private TrainingData? m_TrainingSettings, m_TrainingSavePoint;
    private bool m_IsExerciseTraining;

    /// <summary>The record of the tutorial module that runs.</summary>
    public static TrainingData? Training => Instance?.m_TrainingSettings;

    /// <summary>The tutorial is repeated for practice; nothing of it is remembered.</summary>
    public static bool IsExerciseTraining => Instance is { m_IsExerciseTraining: true };

    public static TrainingData? SavedTraining
    {
        get => Instance?.m_TrainingSavePoint;
        set
        {
            if (Instance is not { m_IsExerciseTraining: false } manager)
                return;
            manager.m_TrainingSettings = manager.m_TrainingSavePoint = value;
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_TRAINING, Json.Write(value));
        }
    }

    /// <summary>For trials: this device's player has learned the game already.</summary>
    public static void SkipTutorial() =>
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_TRAINING, Json.Write(new TrainingData { ModuleName = nameof(Modules.LOBBY), Finished = true }));

    public void LoadTraining(TrainingData settings, bool isExercise)
    {
        (m_TrainingSettings, m_IsExerciseTraining) = (settings, isExercise);
        LoadModule(settings.ModuleName);
    }

    public void LoadSavedTraining()
    {
        if (m_TrainingSavePoint is { } saved)
            LoadTraining(saved, isExercise: false);
    }

    /// <summary>What comes after practice goes on where the player really is.</summary>
    private void EndExercise()
    {
        if (m_IsExerciseTraining)
            (m_TrainingSettings, m_IsExerciseTraining) = (m_TrainingSavePoint, false);
    }

    /// <summary>Goes on with the tutorial until it is finished. Without a record of it there is none.</summary>
    public void LoadModuleOrTraining(Modules mod, object? order = null)
    {
        if (m_IsExerciseTraining || m_TrainingSettings is null or { Finished: true } || m_TrainingSavePoint is null)
            LoadModule(mod, order);
        else
            LoadSavedTraining();
    }
}
