using System.Collections.Frozen;

namespace Quorvex.Server;

/// <summary>What each request expects in return. As a rule its answer has the next number.</summary>
internal static class Answers
{
    private static readonly FrozenDictionary<int, Operation> Rows = NetworkDefinition.Rows(typeof(Down))
        .Concat(NetworkDefinition.Rows(typeof(Battle.BattleDown))).ToFrozenDictionary(row => (int)row.Operation.Number, row => row.Operation);

    private static readonly FrozenSet<int> WithoutCode = FrozenSet.Create(204, 216, 219, 230, 237, 253, 1001);
    private static readonly FrozenSet<int> Strangers = FrozenSet.Create(101, 105, 107, 109, 111, 229, 315, 1000, 6000);

    /// <summary>Questions about what nobody has yet: guilds.</summary>
    private static readonly FrozenSet<int> Empty =
        FrozenSet.Create(709, 711, 732);

    /// <summary>None where the request gets no answer.</summary>
    public static Operation? To(Operation request) =>
        Rows.GetValueOrDefault(request.Number switch
        {
            101 or 201 or 220 => 221,
            205 => 253,
            222 => 227,
            315 => 303,
            520 => 0,
            730 or 731 or 742 or 743 or 744 => 720,
            var number => number + 1,
        });

    /// <summary>An opened chest is the answer of those who ask for one.</summary>
    public static bool Ends(Operation request, int sent) =>
        sent == To(request)?.Number || (sent == Down.NetOpenChestAck.Number && request.Number is 224 or 424);

    /// <summary>The others can only say that something failed by closing the connection.</summary>
    public static bool HasCode(Operation answer) => !WithoutCode.Contains(answer.Number);

    /// <summary>A match starts when everybody is ready.</summary>
    public static bool MayWait(Operation answer) => answer == Down.NetMatchStartAck;

    /// <summary>These come before anybody has logged in.</summary>
    public static bool IsForStrangers(Operation request) => Strangers.Contains(request.Number);

    /// <summary>The mark of a request in the answer that several kinds share.</summary>
    public static RequestID Shared(Operation request) => request.Number switch
    {
        101 => RequestID.Login,
        201 => RequestID.MatchRequest,
        _ => RequestID.GetGameRecord,
    };

    /// <summary>The answer of subjects that nobody can reach yet; none where a method has to answer.</summary>
    public static ErrorCode? Later(Operation request) => request.Number switch
    {
        not (421 or (>= 530 and <= 540) or 558 or 654 or 655 or (>= 701 and <= 745) or 1100 or 1201 or 1202 or 1204 or 5017) => null,
        538 => ErrorCode.ERROR_DATA_NOT_FOUND,
        719 => ErrorCode.ERROR_UNAUTHORIZED,
        var number when Empty.Contains(number) => ErrorCode.SUCCEED,
        _ => ErrorCode.ERROR_SERVICE_UNAVAILABLE,
    };
}
