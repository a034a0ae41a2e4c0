namespace Quorvex.Game;

/// <summary>Who fights in a battle of the tutorial, by opponent records; 0 for nobody.</summary>
public sealed class TrainingBattleStep : TrainingStep
{
    /// <summary>Sits in the player's place; 0 has him play with what he owns.</summary>
    [Slot] public int PlayerID;
    [Slot] public int NpcID;

    /// <summary>A factor on the time that a crystal takes.</summary>
    [Slot] public float GenerationSpeed = 1;
    [Slot] public int FriendID, NpcFriendID;
}
