/*
 * Subscribes the battle's turns to the client's events and registers itself as a view, through
 * which the result, the audience and connection changes reach the battle. Detach ends both.
 */
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Ties a battle to its server: turns come from there, and so does what spectators and the other players' lines do.</summary>
internal sealed class MatchLink : IClientView
{
    private readonly QXBattle battle;

    public MatchLink(QXBattle battle)
    {
        this.battle = battle;
        battle.Turns.OnSend = static actions => QXClient.NetSendAction(actions);
        QXClient.OnReceiveAction += battle.Turns.RecvAction;
        QXClient.OnReceiveMultiAction += battle.Turns.RecvMultiAction;
        QXClient.Views.Add(this);
    }

    public void Detach()
    {
        // Removal works because delegates with the same target and method are equal, so
        // battle.Turns must still be the same object.
        QXClient.OnReceiveAction -= battle.Turns.RecvAction;
        QXClient.OnReceiveMultiAction -= battle.Turns.RecvMultiAction;
        QXClient.Views.Remove(this);
    }

    public void MatchOver(int trophyDiff, bool hasError, KSDropResult drops)
    {
        var data = QXBattleData.Instance;
        (data.TrophyDiff, data.HasError, data.DropResult) = (trophyDiff, hasError, drops);
        // This ends the loop in WaitForResult, which then reads the values stored above.
        battle.Turns.SyncActions = false;
    }

    public void Watched(int count)
    {
        QXBattleData.Instance.WatchCount = count;
        battle.Hud.Refresh();
    }

    public void Cheered(AudienceAction action)
    {
        // Values outside the enum are ignored.
        if (Enum.IsDefined(action)) battle.Scene.Live()?.Cheer(action == AudienceAction.HomeCheer);
    }

    public void PlayerState(byte slot, byte state)
    {
        // State 0 counts as away, any other as present.
        battle.Hands.SetAway(new(slot), isAway: state == 0);
        battle.News.ShowPlayerConnectionStateChanged(new(slot), state);
    }
}
