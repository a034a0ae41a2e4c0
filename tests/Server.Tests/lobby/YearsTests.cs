namespace Server.Tests;

/// <summary>A computer's clock can be wrong by many years, and the game may be played for as many.</summary>
public sealed class YearsTests(RunningServer server) : IDisposable
{
    private readonly TimeSpan now = server.Time.Offset;

    public void Dispose() => server.Time.Offset = now;

    [Theory]
    [InlineData("1970-01-02", false)]
    [InlineData("2025-12-31", false)]
    [InlineData("2031-01-01", true)]
    [InlineData("2037-12-31", true)]
    public void The_town_opens_in_every_year(string day, bool hasSeason)
    {
        server.Now = DateTime.Parse(day, System.Globalization.CultureInfo.InvariantCulture);
        using var complaints = new Complaints(LogLevel.Exception);
        using var gamer = new Gamer(server);
        gamer.Rest();
        Assert.Equal(hasSeason, Scene.Find("Festival") is { IsActive: true });
        Assert.Equal(hasSeason, QXClient.Account!.CurrentSeason is [_]);
        Assert.Equal(hasSeason, KSAccountDataCenter.GetCurrentSeasonRemainSecs() > 0);
        Assert.Equal(hasSeason, QXClient.Shops.Exists(static stall => stall.Type == AutoGen.EShopType.Zodiac));
        Assert.Null(complaints.First);
    }
}
