using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Battles against the computer, without the server.</summary>
public sealed partial class UILobby
{
    public void ShowExerciseWindow() => DoWork(Open<UIExerciseWindow>(static window => window.Show()));

    /// <summary>Starts an offline battle with the player's own deck against a computer player of a race.</summary>
    public void Simulate(KSGlobalEnum.RACE_TYPE targetRace) => DoWork(Do_Simulate(targetRace));

    private IEnumerator Do_Simulate(KSGlobalEnum.RACE_TYPE targetRace)
    {
        if (OwnPlayer.Create(ClientBattleContent.Current) is not { Deck.Count: KSGlobalDefine.MAX_DECK_CARDS } player)
        {
            UIMessage.Hint(KSGlobalString.MATCH_DECK_NOT_COMPLETED);
            yield break;
        }
        yield return GotoModule(QXModuleManager.Modules.BATTLE, new PracticeOrder(Rnd.Range(1, int.MaxValue), player, targetRace));
    }
}
