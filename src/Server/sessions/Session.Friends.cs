/*
 * Answers questions about friends and invitations and pays the rewards for them. Referrals finds
 * the people and changes what is stored; the methods here cut pages, count and pick the error
 * codes. Lists are limited to MostFriends entries an answer, whatever the client asks for.
 */
namespace Quorvex.Server;

/// <summary>Friends: those whom the player has invited, and who invited him.</summary>
public sealed partial class Session
{
    private const int MostFriends = 30;

    private Referrals Referrals => new(world, Me);

    private void NetQueryFriends(FriendsQueryFilter filter, uint offset, uint count)
    {
        // Other filters get an empty list and still SUCCEED.
        var friends = filter == FriendsQueryFilter.Manual ? Referrals.Friends.ToList() : [];
        // Both numbers are unsigned. They are bounded before the cast, since an offset above
        // int.MaxValue would turn negative.
        var page = friends.Skip((int)Math.Min(offset, int.MaxValue)).Take((int)Math.Min(count, MostFriends));
        // The number sent is that of all friends, not of this page, so a client can tell whether
        // more follow.
        Down.NetNetQueryFriendsAck.Send(
            Net, friends.Count, [.. page.Select(friend => new KSFriendListView { View = Views.Friend(friend.Player, friend.LastLogin) })], ErrorCode.SUCCEED, Sync());
    }

    private void NetQueryFriendshipStatus(uint epochSeconds) =>
        Down.NetQueryFriendshipStatusAck.Send(Net, ErrorCode.SUCCEED, Referrals.Friends.Count(friend => friend.Since >= epochSeconds), 0, 0, 0);

    private void NetRecommendInfo()
    {
        var all = Referrals.All;
        var isNew = all.Count(referral => referral.Since >= Days.Today(Now));
        Down.NetRecommendInfoAck.Send(Net, ErrorCode.SUCCEED, isNew, all.Count(referral => referral.Reward > 0), all.Count, Sync());
    }

    /// <summary>
    /// Whatever code Join returns is the answer; Refuse carries it.
    /// </summary>
    private void NetRecommendSet(int account, string info) => Refuse(Referrals.Join(account));

    private void NetRecommendsGet(int start, int count)
    {
        // Negative numbers do no harm to the page: Skip then leaves out nothing, and Take gives
        // nothing.
        var page = Referrals.All.Skip(start).Take(Math.Min(count, MostFriends));
        Down.NetRecommendsGetAck.Send(Net, ErrorCode.SUCCEED, [.. page.Select(one => new KSRecommendView { View = Views.Referral(one.Friend, one.LastLogin) })], Sync());
    }

    private void NetRecommendStatusQuery(List<int> accounts)
    {
        // Accounts that are not among the referrals are simply missing from the answer.
        if (accounts.Count > MostQuestions) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else Down.NetRecommendStatusQueryAck.Send(
            Net, ErrorCode.SUCCEED, Referrals.All.Where(one => accounts.Contains(one.Friend.ID)).ToDictionary(one => one.Friend.ID, one => one.Info));
    }

    /// <param name="target">One of those who came by his invitation, or 0 for all.</param>
    private void NetRecommendReceive(int target)
    {
        // Two lists tell an unknown person from one without a reward due. For 0 neither is an
        // error: with nothing due, the request succeeds and pays nothing.
        var wanted = Referrals.All.FindAll(one => target == 0 || one.Friend.ID == target);
        var due = wanted.FindAll(one => one.Reward > 0);
        if (target != 0 && wanted.Count == 0) Refuse(ErrorCode.ERROR_RECOMMEND_ENTITY_NOT_FOUND);
        else if (target != 0 && due.Count == 0) Refuse(ErrorCode.ERROR_RECOMMEND_REWARD_NOT_FOUND);
        else
        {
            foreach (var referral in due)
                Referrals.Receive(referral);
            Down.NetRecommendReceiveAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetRecommendDel(int account) => Refuse(Referrals.Remove(account));
}
