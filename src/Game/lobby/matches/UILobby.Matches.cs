using System.Collections;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The ways into a battle.</summary>
public sealed partial class UILobby
{
    private const int OwnName = 1500190001;

    /// <summary>Finds an opponent.</summary>
    public void Match(MatchType type) => DoWork(Do_Match(type));

    public void ShowExerciseWindow() => DoWork(Open<UIExerciseWindow>("EXERCISE_WINDOW", static window => window.Show()));

    /// <summary>Starts an offline battle against a computer player of a race.</summary>
    /// <param name="targetRace">The opponent's.</param>
    /// <param name="ownRace">Gives the player the deck of a beginner of that race.</param>
    public void Simulate(KSGlobalEnum.RACE_TYPE targetRace, KSGlobalEnum.RACE_TYPE ownRace) => DoWork(Do_Simulate(targetRace, ownRace));

    /// <summary>A match was found, and opens when this has ended.</summary>
    IEnumerator IMatchHandler.OnAssignMatch()
    {
        StopWork();
        UIMessage.Instance?.Hide();
        yield break;
    }

    private static IEnumerator Do_Match(MatchType type)
    {
        UIMessage.Instance?.Show(QXLocalization.Get(KSGlobalString.MATCH_FIND_OPPONENT), null);
        var match = Ask(() => QXClient.MatchRequest(type));
        yield return match;
        UIMessage.Instance?.Hide();
        if (match.isError)
            ShowError(ClientErrors.MatchStart);
    }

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
