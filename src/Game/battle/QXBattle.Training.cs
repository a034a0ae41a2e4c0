using Quorvex.Battle;

namespace Quorvex.Game;

// A battle of the tutorial.
public sealed partial class QXBattle
{
    /// <summary>Only in the tutorial's module.</summary>
    [Slot(Optional = true)] private TrainingBattle? m_Trainer;

    /// <summary>Sets up what the tutorial's step names.</summary>
    private static void BuildTraining(BattleContent content, TrainingBattleStep step) => Data.BuildTraining(
        content, new(step.PlayerID, step.NpcID, step.FriendID, step.NpcFriendID, step.Is2v2), OwnPlayer.Create(content) ?? new(), Lookups.Text);
}
