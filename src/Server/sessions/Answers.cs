using System.Collections.Frozen;
using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>What each request expects in return: the row of its name with Ack behind it, which has the next number.</summary>
internal static class Answers
{
    private const ErrorCode Nothing = ErrorCode.SUCCEED, Refusal = ErrorCode.ERROR_SERVICE_UNAVAILABLE;

    private static readonly FrozenDictionary<int, (string Name, Operation Operation)> Rows =
        NetworkDefinition.Rows(typeof(Down)).Concat(NetworkDefinition.Rows(typeof(BattleDown))).ToFrozenDictionary(row => (int)row.Operation.Number);

    private static readonly FrozenDictionary<Operation, Operation?> Exceptions = new Dictionary<Operation, Operation?>
    {
        [Up.NetLogin] = Down.NetUniversalRequestAck,
        [Up.NetMatchRequest] = Down.NetUniversalRequestAck,
        [Up.NetGetGameRecord] = Down.NetUniversalRequestAck,
        [Up.UpdateDeck] = Down.NetUpdateDeckAck,
        [Up.NetCardEvolution] = Down.NetCardEvolutionAck,
        [Up.NetMatchCheckIn] = BattleDown.NetMatchCheckInAck,
        [Up.NetGuildDonateRequest] = Down.NetGuildChatAck,
        [Up.NetGuildDonate] = Down.NetGuildChatAck,
        [Up.NetGuildMatchInvite] = Down.NetGuildChatAck,
        [Up.NetGuildMatchInviteCancel] = Down.NetGuildChatAck,
        [Up.NetGuildMatchInviteJoin] = Down.NetGuildChatAck,
        [Up.NetQueryFriends] = Down.NetNetQueryFriendsAck,
        [Up.NetPing] = Down.NetPong,

        // Nobody waits for an answer to these.
        [Up.SetPlayerName] = null,
        [Up.NetAmazonGameOnSessionUpdate] = null,
        [Up.NetCancelMatch] = null,
        [Up.NetUploadBrilliantScore] = null,
        [Up.NetMatchAudienceAction] = null,
        [Up.NetSocialBind] = null,
        [Up.NetSocialUnbind] = null,
        [Up.NetMatchValidatorRequestAck] = null,
        [Up.NetMatchValidatorWaiting] = null,
        [Up.NetRedisLog] = null,
        [BattleUp.NetSendAction] = null,
        [BattleUp.NetMatchValidatorResult] = null,
    }.ToFrozenDictionary();

    private static readonly FrozenSet<Operation> Strangers = FrozenSet.Create<Operation>(
        Up.NetLogin, Up.NetBindAccountTransferCode, Up.NetGetRCode, Up.NetMemberLogin, Up.NetGetSocialInfo, Up.NetGetServerTimestamp,
        Up.NetMatchCheckIn, Up.NetPing, Up.NetRedisLog);

    /// <summary>Requests that have no method yet, with their answers. Each subject has lines of its own.</summary>
    private static readonly FrozenDictionary<Operation, ErrorCode> Unwritten = new (ErrorCode Code, Operation[] Requests)[]
    {
        // Friends
        (Refusal, [Up.NetSocialBind, Up.NetSocialUnbind]),

        // The shop
        (Refusal, [Up.NetGetLimitInfo, Up.NetworkSendBillingSubscriptionReceipt, Up.NetworkGenIAPPayload]),

        // Computer players and checkers of matches
        (Refusal, [Up.NetAIBotCheckIn, Up.NetMatchValidatorRequestAck, BattleUp.NetMatchValidatorResult, Up.NetMatchValidatorWaiting]),
    }.SelectMany(row => row.Requests, (row, request) => (request, row.Code)).ToFrozenDictionary(row => row.request, row => row.Code);

    /// <summary>None where the request gets no answer.</summary>
    public static Operation? To(Operation request) =>
        Exceptions.TryGetValue(request, out var answer) ? answer : Rows.GetValueOrDefault(request.Number + 1).Operation;

    /// <exception cref="ServerException">A request has no answer: nobody would hear it refused, and a lost one would do things twice.</exception>
    public static void Check()
    {
        var faults = Missing(typeof(Up), "Core/protocol/Down.cs").Concat(Missing(typeof(BattleUp), "Battle/protocol/BattleUp.cs")).ToList();
        if (faults.Count > 0) throw new ServerException(string.Join('\n', faults));
    }

    /// <summary>An opened chest is the answer of those who ask for one.</summary>
    public static bool Ends(Operation request, int sent) =>
        sent == To(request)?.Number ||
        (sent == Down.NetOpenChestAck.Number && (request == Up.NetUnlockChest || request == Up.NetGetLoginReward));

    /// <summary>The others can only say that something failed by closing the connection.</summary>
    public static bool HasCode(Operation answer) => answer.Fields.Any(field =>
        field == Codec<ErrorCode>.Wire || field == Codec<QXNetQueryUnfinishedGameAck>.Wire || field == Codec<QXNetWaitReady>.Wire);

    /// <summary>A match starts when everybody is ready.</summary>
    public static bool MayWait(Operation answer) => answer == Down.NetMatchStartAck;

    /// <summary>These come before anybody has logged in.</summary>
    public static bool IsForStrangers(Operation request) => Strangers.Contains(request);

    /// <summary>The mark of a request in the answer that several kinds share.</summary>
    public static RequestID Shared(Operation request) =>
        request == Up.NetLogin ? RequestID.Login : request == Up.NetMatchRequest ? RequestID.MatchRequest : RequestID.GetGameRecord;

    /// <summary>The answer of subjects that nobody can reach yet; none where a method has to answer.</summary>
    public static ErrorCode? Later(Operation request) => Unwritten.TryGetValue(request, out var code) ? code : null;

    private static IEnumerable<string> Missing(Type requests, string file) => NetworkDefinition.Rows(requests)
        .Where(row => !Exceptions.ContainsKey(row.Operation) && Rows.GetValueOrDefault(row.Operation.Number + 1).Name != row.Name + "Ack")
        .Select(row => $"{file}: {requests.Name}.{row.Name} has the number {row.Operation.Number}, so its answer {row.Name}Ack needs " +
            $"{row.Operation.Number + 1}. A request without such an answer stands in Server/sessions/Answers.cs.");
}
