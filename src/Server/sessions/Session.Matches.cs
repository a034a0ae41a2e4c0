using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>The way into a match, and through it.</summary>
public sealed partial class Session
{
    /// <summary>The match that this connection plays in or watches.</summary>
    private RunningMatch? match;

    internal bool IsInMatch => match is not null;

    private void NetMatchRequest(int version, MatchType type, RequestID id)
    {
        if (version != Rules.ABVersion) Refuse(ErrorCode.ERROR_ABVERSION_NOT_MATCHED);
        else if (Entrant.DeckOf(Me) is null) Refuse(ErrorCode.ERROR_INVALID_DECK_NOT_ENOUGH_CARD);
        else if (world.Matches.Of(Me) is not null) Refuse(ErrorCode.ERROR_MATCH_ALREADY_REGISTERED);
        else if (Matchmaker.Seats(type) == 0) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (Matchmaker.Seats(type) == 4 && Me.Account.Trophy < Rules.Enable2V2) Refuse(ErrorCode.ERROR_NOT_QUALIFIED);
        else if (type == MatchType.LeagueGame && !Leagues.MayFight(Me)) Refuse(ErrorCode.ERROR_NOT_QUALIFIED);
        else
        {
            Down.NetUniversalRequestAck.Send(Net, id, ErrorCode.SUCCEED);
            // Nobody chooses to play where he cannot lose.
            if (type is MatchType.NormalGame or MatchType.ProtectedNormalGame) type = MatchProtection.TypeFor(Me.Account);
            world.Matches.Queue.Join(this, Me, type);
        }
    }

    private void NetCancelMatch() => world.Matches.Queue.Leave(Me);

    private void NetQueryUnfinishedGame(int number, int version)
    {
        var (found, host) = (number == 0 ? world.Matches.Of(Me) : world.Matches.Find(number), world.Ports);
        if (version != Rules.ABVersion) Refuse(ErrorCode.ERROR_ABVERSION_NOT_MATCHED);
        else if (found is null) Refuse(ErrorCode.ERROR_DATA_NOT_FOUND);
        else Down.NetQueryUnfinishedGameAck.Send(Net, new()
        {
            Host = Ports.Host,
            Port = host.Battle,
            MatchID = found.Number,
            Token = found.TokenOf(Me),
        });
    }

    /// <summary>The token that a player was given for a match is all the log-in he needs.</summary>
    private void NetMatchCheckIn(int account, int number, string token)
    {
        // A client that has not heard the answer asks again, and one that goes on to another match leaves this one.
        match?.Leave(this);
        match = null;
        if (world.Find(account) is not { } owner || world.Matches.Find(number) is not { } found || !found.Opens(owner, token))
        {
            Refuse(ErrorCode.ERROR_UNAUTHORIZED);
            return;
        }
        if (!Bind(owner, owner.Device)) return;
        match = found;
        match.CheckIn(this, owner);
    }

    private void NetMatchStart()
    {
        if (match is null) Refuse(ErrorCode.ERROR_DATA_NOT_FOUND);
        else match.Ready(this);
    }

    private void NetSendAction(KSLSActionList actions) => match?.Act(this, actions);
    private void NetMatchAudienceAction(AudienceAction action) => match?.Cheer(this, action);
}
