using System.Collections;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Battles against the computer, without the server.</summary>
public sealed partial class UILobby
{
    private const int OwnName = 1500190001;

    public void ShowExerciseWindow() => DoWork(Open<UIExerciseWindow>("EXERCISE_WINDOW", static window => window.Show()));

    /// <summary>Starts an offline battle against a computer player of a race.</summary>
    /// <param name="targetRace">The opponent's.</param>
    /// <param name="ownRace">Gives the player the deck of a beginner of that race.</param>
    public void Simulate(KSGlobalEnum.RACE_TYPE targetRace, KSGlobalEnum.RACE_TYPE ownRace) => DoWork(Do_Simulate(targetRace, ownRace));

    private IEnumerator Do_Simulate(KSGlobalEnum.RACE_TYPE targetRace, KSGlobalEnum.RACE_TYPE ownRace)
    {
        var content = ClientBattleContent.Current;
        var beginner = content.TrainingAIs.FirstOrDefault(record => record.Race == (int)ownRace && record.PlayerLevel == 1);
        if (beginner is null || QXBattleData.VirtualPlayer(beginner, QXLocalization.Get(OwnName)) is not { Deck.Count: KSGlobalDefine.MAX_DECK_CARDS } player)
        {
            PopLocalizedHint(KSGlobalString.MATCH_DECK_NOT_COMPLETED);
            yield break;
        }
        ClientBattleData.Current.ResetSingle(content, Rnd.Range(1, int.MaxValue), player, targetRace);
        yield return GotoModule(QXModuleManager.Modules.BATTLE);
    }
}
