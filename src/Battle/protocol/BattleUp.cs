namespace Quorvex.Battle;

/// <summary>The operations of <see cref="Up"/> that carry the battle's own formats.</summary>
public static class BattleUp
{
    public static readonly Op<KSLSActionList> NetSendAction = new(306);
    public static readonly Op<int, List<MatchValidatorResult>> NetMatchValidatorResult = new(1202);
}

/// <summary>The operations of <see cref="Down"/> that carry the battle's own formats.</summary>
public static class BattleDown
{
    public static readonly Op<QXNetWaitReady> NetMatchCheckInAck = new(303);
    public static readonly Op<KSLSActionList> NetRecvAction = new(306);
    public static readonly Op<KSMultiLSActionList> NetRecvMultiAction = new(318);
    public static readonly Op<MatchValidatorRequest> NetMatchValidatorRequest = new(1200);
}
