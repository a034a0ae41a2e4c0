namespace Quorvex.Game;

/// <summary>Picks the races of a practice battle: the opponent's and the player's own.</summary>
public sealed class UIExerciseWindow : UIAnimatedWindow
{
    private const string OpponentKey = "SimulateRace", OwnKey = "SimulateOwnRace";

    /// <summary>One for each <see cref="KSGlobalEnum.RACE_TYPE"/>, in its order.</summary>
    [Slot] private Toggle[] m_RaceToggles;
    [Slot] private Toggle[] m_OwnToggles;
    [Slot] private Button m_StartButton;

    public KSGlobalEnum.RACE_TYPE selectedRace => Chosen(m_RaceToggles);

    public KSGlobalEnum.RACE_TYPE ownRace => Chosen(m_OwnToggles);

    protected override void OnCreate()
    {
        base.OnCreate();
        Choose(m_RaceToggles, Prefs.Get(OpponentKey, (int)KSGlobalEnum.RACE_TYPE.HUMAN));
        Choose(m_OwnToggles, Prefs.Get(OwnKey, (int)KSGlobalEnum.RACE_TYPE.HUMAN));
        m_StartButton.Click.Add(OnStartButtonClicked);
    }

    private void OnStartButtonClicked()
    {
        Prefs.Set(OpponentKey, (int)selectedRace);
        Prefs.Set(OwnKey, (int)ownRace);
        UILobby.Instance?.Simulate(selectedRace, ownRace);
    }

    private static void Choose(Toggle[] toggles, int race)
    {
        for (var i = 0; i < toggles.Length; i++)
            toggles[i].SetSilently(i == race);
    }

    private static KSGlobalEnum.RACE_TYPE Chosen(Toggle[] toggles) =>
        (KSGlobalEnum.RACE_TYPE)Math.Max(0, Array.FindIndex(toggles, toggle => toggle.IsOn));
}
