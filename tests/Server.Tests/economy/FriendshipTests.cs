using Quorvex.Server;

namespace Server.Tests;

public sealed class FriendshipTests
{
    /// <summary>Neither has the other then. A second invitation mends it, but earns nothing that the first one did.</summary>
    [Fact]
    public void A_removed_friend_is_gone_for_both_until_he_is_invited_again()
    {
        using var till = new Till();
        var (world, host, guest) = (till.World, till.Player, till.World.NewPlayer());
        (guest.Account.LastLoginDate, guest.Account.HighestTrophy) = (Till.Now, 100);
        Assert.Equal(ErrorCode.SUCCEED, Of(guest).Join(host.ID));
        Of(guest).Score(Referral.CrownsWanted);
        var (earned, letters) = (Reward(), new Mailbox(world, guest).Letters.Count);
        Assert.True(earned > 0);
        var tickets = host.Account.Tickets;

        Till.SetTime("2027-03-15 12:00:00");
        Assert.Equal(ErrorCode.SUCCEED, Of(host).Remove(guest.ID));
        Assert.Equal(tickets + earned, host.Account.Tickets); // what he had brought is not lost
        Assert.DoesNotContain(Of(guest).Friends, friend => friend.Player == host);

        Assert.Equal(ErrorCode.SUCCEED, Of(guest).Join(host.ID));
        Assert.Contains(Of(guest).Friends, friend => friend.Player == host);
        Of(guest).Score(Referral.CrownsWanted);
        Assert.Equal((0, letters), (Reward(), new Mailbox(world, guest).Letters.Count));
        Assert.Equal(ErrorCode.ERROR_RECOMMEND_ALREADY_EXIST, Of(guest).Join(host.ID));

        Referrals Of(Player player) => new(world, player);
        bool IsGuest(Referral referral) => referral.Friend == guest;
        int Reward() => Of(host).All.Single(IsGuest).Reward;
    }
}
