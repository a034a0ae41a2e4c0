namespace Quorvex.Battle;

/// <summary>Tells the server that an action did not fit what its player had. The battle takes no notice.</summary>
public static class KSInvSigAction
{
    public static KSLSAction Create(QXBattlePlayerID playerId, KSLSAction.InvSig reason) =>
        new() { ActionType = KSLSAction.INVSIG, PlayerID = playerId, Caster = (short)reason };
}
