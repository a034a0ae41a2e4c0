namespace Quorvex.Game;

/// <summary>
/// What answers do to screens. Features put theirs into <see cref="QXClient.Views"/> while they are shown; the facade itself
/// draws nothing.
/// </summary>
public interface IClientView
{
    /// <summary>What the player has is still as before the contents came.</summary>
    void ChestOpening() { }
    void ChestOpened(in SOpenChestResult result) { }
    void InvitationRewards(int waiting) { }
    void MessagePushed(string json) { }
    void Invited() { }
    void GoodsDelivered() { }
    void Cheered(AudienceAction action) { }
    void PlayerState(byte slot, byte state) { }
    void Watched(int count) { }

    /// <summary>No more turns come; the battle plays to its end alone. This is what it has brought.</summary>
    void MatchOver(int trophyDiff, bool hasError, KSDropResult drops) { }

    /// <summary>Another device has taken over the account. The player reads so before the game starts anew.</summary>
    IEnumerator? Kicked() => null;
    void Load(QXModuleManager.Modules module, BattleOrder? order) { }
    void Spent(int gold, int diamonds) { }
    void AccountCreated() { }
    void AchievementRewarded() { }
}
