namespace Quorvex.Game;

/// <summary>Picks the race of the opponent in a practice battle. The player brings the deck that he has chosen.</summary>
[Window("EXERCISE_WINDOW")]
public sealed class UIExerciseWindow : UIAnimatedWindow
{
    /// <summary>One for each <see cref="KSGlobalEnum.RACE_TYPE"/>, in its order.</summary>
    [Slot] private Toggle[] m_RaceToggles;
    [Slot] private Button m_StartButton;

    public KSGlobalEnum.RACE_TYPE selectedRace => (KSGlobalEnum.RACE_TYPE)Math.Max(0, Array.FindIndex(m_RaceToggles, toggle => toggle.IsOn));

    protected override void OnCreate()
    {
        var last = Prefs.Get(KSGlobalDefine.PLAYERPREFS_SIMULATE_RACE, (int)KSGlobalEnum.RACE_TYPE.HUMAN);
        for (var i = 0; i < m_RaceToggles.Length; i++)
            m_RaceToggles[i].SetSilently(i == last);
        m_StartButton.Click.Add(OnStartButtonClicked);
    }

    private void OnStartButtonClicked()
    {
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_SIMULATE_RACE, (int)selectedRace);
        UILobby.Instance?.Simulate(selectedRace);
    }
}
