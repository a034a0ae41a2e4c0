using AutoGen;

namespace Server.Tests;

/// <summary>The town stays open and shows what the account says, though nobody tells it to.</summary>
public sealed class TownTests(RunningServer server) : IDisposable
{
    private readonly TimeSpan now = server.Time.Offset;

    public void Dispose() => server.Time.Offset = now;

    [Fact]
    public void A_season_ends_everywhere_at_once()
    {
        DateTime end = default;
        var device = Errand.Equip(server, account =>
        {
            (account.BattleCount, account.StreakChest, account.SeasonReward, account.SeasonChooseReward) = (1, 0, [], []);
            (account.Trophy, account.HighestTrophy, account.CurrentSeasonHighestTrophy) = (3650, 3650, 3650);
            var season = KSAccountDataCenter.GetCurrentSeason()!;
            (account.CurrentSeason, end) = ([season.ID], RecordTexts.Date(season, season.EndDate)!.Value);
        });
        server.Now = end.AddMinutes(-5);
        using var gamer = new Gamer(server, device: device);
        gamer.TakeGifts();
        gamer.Rest();
        Assert.Equal(2, Tell(3650)); // the top bar, and the way to the next arena
        server.Time.Offset += TimeSpan.FromMinutes(6);
        gamer.Client.Until(static () => QXClient.Account!.Trophy < 3650);
        gamer.Rest();
        Assert.Equal((0, 2), (Tell(3650), Tell(QXClient.Account!.Trophy)));
        UILobby.Instance!.Leisure.Enabled = true;
        gamer.Client.Hurry(static () =>
        {
            (UIWindowManager.TopWindow as LoginRewardWindow)?.Close();
            return UIWindowManager.TopWindow is UISeasonReward;
        });
    }

    [Fact]
    public void The_top_bar_shows_less_at_once_and_more_when_it_can_be_seen()
    {
        using var gamer = new Gamer(server);
        gamer.TakeGifts();
        var (account, gold, diamonds) = (gamer.Client.Account, gamer.Client.Account.Gold, gamer.Client.Account.Diamond);
        var window = gamer.Open<UISettingWindow>(UILobby.Instance!.ShowSettingWindow);
        (account.Gold, account.Diamond) = (gold + 5000, diamonds - 10);
        gamer.Rest();
        Assert.True(Shows(gold, diamonds - 10));
        // Less than he has just got, and still more than the bar has shown.
        account.Gold -= 1000;
        window.Close();
        gamer.Client.Hurry(() => Shows(gold + 4000, diamonds - 10));

        static bool Shows(params int[] purse) => purse.All(static number =>
            UILobby.Instance!.UserPanel.Node.GetAllBelow<Label>().Any(label => label.Text == $"{number:N0}"));
    }

    [Fact]
    public void Nothing_is_shown_anew_while_nothing_happens()
    {
        using var gamer = new Gamer(server);
        gamer.TakeGifts();
        gamer.Rest();
        var before = CoreObjectProxyManager.Instance.Changes;
        for (var second = 0; second < 300; second++)
        {
            server.Time.Offset += TimeSpan.FromSeconds(1);
            gamer.Client.Skip(1);
            gamer.Client.Engine.Step();
            gamer.Client.Until(() => !gamer.Client.IsAsking);
        }
        Assert.Equal(before, CoreObjectProxyManager.Instance.Changes);
    }


    /// <summary>How many labels of the lobby begin with a number.</summary>
    private static int Tell(int trophies) => UILobby.Instance!.Node.GetAllBelow<Label>().Count(label => label.Node.IsActive && label.Text.Split(' ')[0] == $"{trophies:N0}");
}
