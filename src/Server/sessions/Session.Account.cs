/*
 * Answers what a client asks about its own player, the state of other accounts and the clock, and
 * stores the few values it reports. Full data goes out through SyncAll, and just for the player's
 * own account. States of others are worked out afresh for each question, from running matches,
 * friends who stay away and GuildLife.
 */
using AutoGen;

namespace Quorvex.Server;

/// <summary>What belongs to the player, and the time.</summary>
public sealed partial class Session
{
    private const int MostQuestions = 100;

    private int linesLogged;

    private void NetGetPlayerInfo() => Down.NetGetPlayerInfoAck.Send(Net, Me.ID, SyncAll());

    private void NetGetPlayerUpdateInfo(int account)
    {
        if (account != Me.ID) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else Down.NetGetPlayerUpdateInfoAck.Send(Net, Me.ID, SyncAll());
    }

    private void NetGetServerTimestamp() => Down.NetGetServerTimestampAck.Send(Net, Now);

    private void NetGetAccountStatus(List<int> accounts)
    {
        if (accounts.Count > MostQuestions)
        {
            Refuse(ErrorCode.ERROR_INVALID_PARAMS);
            return;
        }
        // Simulated players come and go, but not those of whom the list of friends says that they stay away.
        var away = Referrals.All.Where(friend => friend.IsIdle(Now)).Select(friend => friend.Friend.ID).ToHashSet();
        // A repeated number would make ToDictionary throw, hence Distinct: 7, 7, 9 gives two
        // entries.
        Down.NetGetAccountStatusAck.Send(Net, ErrorCode.SUCCEED, accounts.Distinct().ToDictionary(id => id, id => StatusOf(id, away.Contains(id))));
    }

    private KSAccountInfo StatusOf(int account, bool isAway)
    {
        // An unknown account gets the default value instead of failing the whole list. The match
        // is looked up before isAway counts, so somebody in a match is Busy either way.
        if (world.Find(account) is not { } other) return default;
        if (world.Matches.With(other) is { } match) return new() { Status = EAccountStatus.Busy, UnfinishedGame = match.Number };
        return new() { Status = !isAway && GuildLife.IsOnline(other) ? EAccountStatus.Online : EAccountStatus.Offline };
    }

    /// <summary>An empty one says that the old one still holds.</summary>
    private void NetAmazonGameOnSessionUpdate(string playerToken, string session)
    {
        if (playerToken.Length > 0) Me.Account.GameOnPlayerToken = playerToken;
        if (session.Length > 0) Me.Account.GameOnSessionID = session;
    }

    /// <summary>How far players come in the tutorial.</summary>
    private void NetRedisLog(string name, int account, int kind, string a, string b, string c, string d, string e, int value1, int value2)
    {
        string[] texts = [name, a, b, c, d, e];
        // The counter rises before the texts are tested, so rejected lines use up the session's
        // allowance too. Control characters are kept out because a line break would split the
        // entry. Strangers may send this, so player can be null here.
        if (++linesLogged <= Limits.LogLines && texts.All(text => text.Length <= KSGlobalDefine.MAX_TEXT_LETTERS && !text.Any(char.IsControl)))
            Log.Write($"{name} {player?.ID} {kind} {a} {b} {c} {d} {e} {value1} {value2}");
    }

    private void NetPing() => Down.NetPong.Send(Net);
}
