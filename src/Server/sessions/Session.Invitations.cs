using AutoGen;

namespace Quorvex.Server;

/// <summary>Matches with a friend.</summary>
public sealed partial class Session
{
    private void NetMatchInvite(int version, EGameType type, int target)
    {
        var invitations = world.Matches.Invitations;
        if (version != Rules.ABVersion) Refuse(ErrorCode.ERROR_ABVERSION_NOT_MATCHED);
        else if (type is not (EGameType.NonMatchGame or EGameType.NormalGame2v2)
            || Referrals.Friends.Select(static friend => friend.Player).FirstOrDefault(friend => friend.ID == target) is not { } guest) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (Entrant.DeckOf(Me) is null) Refuse(ErrorCode.ERROR_INVALID_DECK_NOT_ENOUGH_CARD);
        else if (invitations.IsEngaged(Me) || invitations.IsBusy(guest)) Refuse(ErrorCode.ERROR_MATCH_INVITE_WAITING);
        else
        {
            invitations.Decline(Me);
            var status = StatusOf(target, Referrals.All.Exists(friend => friend.Friend == guest && friend.IsIdle(Now))).Status;
            var code = status == EAccountStatus.Offline ? ErrorCode.ERROR_MATCH_INVITE_OFFLINE : ErrorCode.SUCCEED;
            Down.NetMatchInviteAck.Send(Net, code, type, target, guest.Account.PlayerName, status);
            invitations.Invite(Me, guest, type, code == ErrorCode.SUCCEED);
        }
    }

    // Both sides hear the answers of these three.
    private void NetMatchInviteCancel() => Expect(world.Matches.Invitations.Withdraw(Me));
    private void NetMatchInvitedCancel() => Expect(world.Matches.Invitations.Decline(Me));

    private void NetMatchInvited(int version)
    {
        if (version != Rules.ABVersion) Refuse(ErrorCode.ERROR_ABVERSION_NOT_MATCHED);
        else Expect(world.Matches.Invitations.Accept(Me));
    }

    private void NetMatchInviteNotify()
    {
        if (!world.Matches.Invitations.Remind(Me)) Refuse(ErrorCode.ERROR_DATA_NOT_FOUND);
    }

    private void NetMatchInviteWaitMatchedCancel()
    {
        world.Matches.Invitations.Desert(Me);
        Down.NetMatchInviteWaitMatchedCancelAck.Send(Net, ErrorCode.SUCCEED);
    }

    private void Expect(bool isInvited)
    {
        if (!isInvited) Refuse(ErrorCode.ERROR_MATCH_INVITE_NOT_FOUND);
    }
}
