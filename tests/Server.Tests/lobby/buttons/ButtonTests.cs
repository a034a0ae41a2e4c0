namespace Server.Tests;

/// <summary>
/// Whatever can be tapped does something, and once. Each group of screens is a class of its own: a walk takes long, and classes run side
/// by side.
/// </summary>
public abstract class ButtonTests(RunningServer server)
{
    private protected RunningServer Server => server;

    private protected static void Walk(Gamer gamer, Action<ButtonWalk> go)
    {
        using var complaints = new Complaints(LogLevel.Error);
        using var walk = new ButtonWalk(gamer);
        go(walk);
        Assert.True(walk.Faults.Count == 0, string.Join('\n', walk.Faults));
        Assert.Null(complaints.First);
    }

    /// <summary>Has all he needs, so that no button is locked, and the services behind links and tournaments.</summary>
    private protected Gamer Rich()
    {
        var device = Errand.Equip(server, static account =>
        {
            (account.SeasonReward, account.SeasonChooseReward, account.StreakChest) = ([], [], 0);
            (account.Trophy, account.HighestTrophy) = (600, 600);
        });
        var gamer = new Gamer(server, device: device, hasServices: true);
        gamer.TakeGifts();
        return gamer;
    }
}
