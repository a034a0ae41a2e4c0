using System.Collections;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The town between battles. Until there are accounts, players come here to practise against the computer.</summary>
public sealed class UILobby : QXModule
{
    private const int OwnName = 1500190001;

    private static UILobby? m_Instance;

    [Slot(Optional = true)] private UIGenericInfoWindow? m_GenericInfoWindow;

    [Slot(Optional = true)] private Sound? m_BGM;

    private UIExerciseWindow? m_ExerciseWindow;

    public static UILobby? Instance => m_Instance.Live();

    /// <summary>Starts an offline battle against a computer player of a race.</summary>
    /// <param name="targetRace">The opponent's.</param>
    /// <param name="ownRace">Gives the player the deck of a beginner of that race.</param>
    public void Simulate(KSGlobalEnum.RACE_TYPE targetRace, KSGlobalEnum.RACE_TYPE ownRace)
    {
        var content = ClientBattleContent.Current;
        var beginner = content.TrainingAIs.FirstOrDefault(record => record.Race == (int)ownRace && record.PlayerLevel == 1);
        if (beginner is null || QXBattleData.VirtualPlayer(beginner, QXLocalization.Get(OwnName)) is not { Deck.Count: KSGlobalDefine.MAX_DECK_CARDS } player)
        {
            UIMessage.Instance?.PopHint(QXLocalization.Get(KSGlobalString.MATCH_DECK_NOT_COMPLETED));
            return;
        }
        ClientBattleData.Current.ResetSingle(content, Rnd.Range(1, int.MaxValue), player, targetRace);
        QXModuleManager.Instance?.LoadModule(QXModuleManager.Modules.BATTLE);
    }

    public void ShowExerciseWindow() => StartTask(Do_ShowExerciseWindow());

    /// <summary>Explains an element beside it.</summary>
    /// <param name="titleId">The number of the first line's text.</param>
    /// <param name="contentId">The number of the explanation.</param>
    /// <param name="preferredSize">Width of the note; below 0 its usual one.</param>
    /// <param name="where">The element.</param>
    public void ShowGenericInfoWindow(int titleId, int contentId, int preferredSize, UiNode where) =>
        m_GenericInfoWindow?.Show(QXLocalization.Get(titleId), QXLocalization.Get(contentId), preferredSize, where);

    /// <summary>Makes here what the first battle would wait for.</summary>
    public override IEnumerator OnLoad()
    {
        _ = ClientBattleContent.Current;
        yield break;
    }

    public override void OnLoaded()
    {
        KSAudioManager.Instance?.PlayBGM(m_BGM);
        ShowExerciseWindow();
    }

    protected override void OnCreate() => m_Instance = this;

    protected override void OnDestroyed()
    {
        if (m_Instance == this)
            m_Instance = null;
    }

    private IEnumerator Do_ShowExerciseWindow()
    {
        if (m_ExerciseWindow is null)
        {
            var load = UIWindowManager.LoadWindowAsync<UIExerciseWindow>("EXERCISE_WINDOW");
            yield return load;
            m_ExerciseWindow = load.target;
        }
        m_ExerciseWindow?.Show();
    }
}
