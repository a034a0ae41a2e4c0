/*
 * Plays a fixed list of lobby operations through TroubledGamer, first undisturbed and then with
 * random faults, and compares the two transcripts step by step. The storage file is copied before
 * the undisturbed run and put back before each disturbed one, so they start from the same account.
 * A step of a transcript joins what the player read with a description of the client's state after
 * it. The order of Errands matters: a chest is bought open after its countdown was started, and a
 * league is joined after it was founded.
 */
using System.Collections;
using AutoGen;
using Quorvex.Server;

namespace Server.Tests;

/// <summary>
/// All that a player can gain or spend in the lobby, by the lobby's own operations, while the connection breaks and the server dies
/// around each of them. In the end he has what an undisturbed player has, and has read the same. ERRANDS says how many times he does
/// all of it, SEED what happens.
/// </summary>
public sealed class LobbyErrandTests(RunningServer server, ITestOutputHelper output) : IDisposable
{
    private const int Peg = 140100102;

    /// <summary>Each begins something, and gives false when the lobby is busy.</summary>
    private static readonly (string Name, Func<UILobby, bool> Begin)[] Errands =
    [
        ("improve a card", static lobby => lobby.CardEvolution(Me.CardBackpack![0].ID)),
        ("wake a card", static lobby => lobby.ActivateSpecialAbility(Cards.First(static card => Card.Resolve(card.Template)!.SpecialAbilityID != 0), null)),
        ("make things", static lobby => lobby.Synthesize(Plan())),
        ("sell things", static lobby => lobby.Sell(Item.Resolve(Peg)!, 3, null)),
        ("open the free chest", static lobby => lobby.OpenChest(0, EChestUnlockMode.DailyFreeOpen)),
        ("wait for a chest", static lobby => lobby.UnlockChest(Me.ChestList![0].ID, EChestUnlockMode.StartCountdown)),
        ("buy it open", static lobby => lobby.OpenChest(Me.ChestList![0].ID, EChestUnlockMode.PayToOpen)),
        ("open the crown chest", static lobby => lobby.OpenChest(0, EChestUnlockMode.DailyCrownOpen)),
        ("take a newcomer's gift", static lobby => lobby.DoWork(UILobby.Open<NewbieLoginRewardWindow>(static window => window.Show(isNewbieLoginReward: true)))),
        ("take the gift of the day", static lobby => lobby.DoWork(UILobby.Open<MonthlyLoginRewardWindow>(static window => window.Show(isNewbieLoginReward: false)))),
        ("open the streak's chest", static lobby => lobby.OpenStreakChest()),
        ("take a season's reward", static lobby => lobby.SeasonChooseReward(ESeasonRewardType.Fixed, 0)),
        ("choose another", static lobby => lobby.SeasonChooseReward(ESeasonRewardType.Choose, 1)),
        ("buy a card", static lobby => lobby.BuyShop(EShopType.Card, System.Text.Json.JsonSerializer.Deserialize<Dictionary<int, int>>(Me.ShopCards)!.Keys.First(), 1)),
        ("buy a chest", static lobby => lobby.BuyShop(EShopType.Chest, CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>().First(static row => row.Type == EShopType.Chest).ShopItemID![0].ID, 1)),
        ("buy gold", static lobby => lobby.ShopBuyResource(500)),
        ("turn the wheel", static lobby => lobby.FortuneWheelExec(EFortuneWheelType.Multiple)),
        ("collect a mail", static lobby => Do(lobby, () => lobby.MailReceive(((ulong)Me.CreateDate * 1_000_000) + 2))),
        ("redeem a code", static lobby => Do(lobby, () => lobby.PerformRedeem("SAWDUST"))),
        ("take a task's reward", static lobby => Do(lobby, () => lobby.AchievementReward(Me.Achievements![0].ID, EAchievementType.Daily))),
        ("receive friends' tickets", static lobby => Do(lobby, () => lobby.RecommendReceive(0))),
        ("found a league", static lobby => Ask(lobby, static () => QXClient.CreateLeague("Moths", "Old", """["One","Two"]""", 1800, 0, 0, ""))),
        ("join it", static lobby => Ask(lobby, static () => QXClient.JoinLeague(Me.LeagueID, 0, ""))),
    ];

    /// <summary>
    /// Looked up at each use, so an errand works with the account as it is when the errand begins.
    /// </summary>
    private static Account Me => QXClient.Account!;
    private static IEnumerable<CardEntity> Cards => Me.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!);

    /// <summary>
    /// The offset that moves the clock to 12:00 UTC of tomorrow: midnight today plus 36 hours, less
    /// the present. At 18:00 it is 18 hours, at 06:00 it is 30. From noon a play has hours to run,
    /// and three more to skip, before the date changes under the daily errands.
    /// </summary>
    private readonly TimeSpan today = server.Time.Offset, noon = new DateTimeOffset(DateTime.UtcNow.Date.AddDays(1.5), TimeSpan.Zero) - DateTimeOffset.UtcNow;

    /// <summary>
    /// The server is handed in from outside, so a shifted clock would outlast this test.
    /// </summary>
    public void Dispose() => server.Time.Offset = today;

    [Fact]
    public void Whatever_breaks_everything_is_paid_and_brought_once()
    {
        // One Random serves all rounds, so what happens in a later round depends on the draws of
        // those before it.
        var dice = new Random(Setting.Of("SEED", 1));
        var device = Errand.Equip(server, static account => account.HighestTrophy = 500);
        string? before = null;
        server.Kill(file => File.Copy(file, before = file + ".before", overwrite: true));
        // Without dice TroubledGamer breaks nothing, which makes this the transcript to measure
        // by.
        var expected = Play(device, null);
        // With the name cut off at the first ": ", two neighbouring steps must still differ. If
        // they were equal, the later errand would have shown and changed nothing, and comparing it
        // under faults would prove nothing.
        Assert.All(expected.Zip(expected.Skip(1)), static steps => Assert.NotEqual(steps.First.Split(": ", 2)[1], steps.Second.Split(": ", 2)[1]));
        for (var left = Setting.Of("ERRANDS", 1); left > 0; left--)
        {
            server.Kill(file =>
            {
                // A write-ahead log left from the last round belongs to the file that is replaced,
                // and could be replayed over the restored copy. Deleting a file that is not there
                // does no harm.
                File.Delete(file + "-wal");
                File.Copy(before!, file, overwrite: true);
            });
            // The query is lazy and is walked twice below, but Play is an argument of Zip and so
            // runs once, here. Steps are paired by position, which holds because both runs do the
            // same errands in the same order.
            var differences = expected.Zip(Play(device, dice)).Where(static step => step.First != step.Second).Select(static step => CutTests.Difference(step.First, step.Second));
            Assert.True(!differences.Any(), string.Join('\n', differences));
        }
    }

    /// <summary>All errands, each with what the player has read and what he has afterwards.</summary>
    private List<string> Play(string device, Random? dice)
    {
        server.Time.Offset = noon;
        using var player = new TroubledGamer(server, device, dice, output);
        // The race alternates 1, 2, 1, 2, so the choice changes from one errand to the next.
        // ToList makes all of them run here, before the clock is moved.
        var steps = Errands.Select((errand, i) =>
        {
            // Decks are saved beside everything else.
            UICardDeck.Instance!.selectedRace = 1 + (i % 2);
            return Do(errand.Name, errand.Begin);
        }).ToList();
        // Moves from noon to about 15:00 of the same day, after the league was founded and before
        // its prize is asked for.
        server.Time.Offset += TimeSpan.FromHours(3);
        steps.Add(Do("take the league's prize", static lobby => Ask(lobby, static () => QXClient.GetLeagueReward(true))));
        return steps;

        // The parts are evaluated from left to right, so the errand has come to its end before the
        // state is described. The test above relies on the ": " after the name.
        string Do(string name, Func<UILobby, bool> begin) => $"{name}: {player.Do(name, begin)}\n{CutTests.Describe(player.Gamer.Client)}";
    }

    /// <summary>For what does not tell whether it has begun.</summary>
    private static bool Do(UILobby lobby, Action begin)
    {
        // The caller tries again frame by frame until it gets true, so nothing may be begun before
        // false is returned, or it would be begun twice.
        if (!TroubledGamer.IsFree(lobby)) return false;
        begin();
        return true;
    }

    /// <summary>What a window does that asks by itself.</summary>
    private static bool Ask(UILobby lobby, Func<NetAsyncOperation> send)
    {
        // Run is an iterator: calling it sends nothing yet. The request goes out when the lobby
        // steps through it.
        return lobby.DoWork(Run());

        IEnumerator Run()
        {
            yield return UILobby.Ask(send);
        }
    }

    private static SynthRecipe Plan()
    {
        var plan = new SynthRecipe(Me);
        // Asks for three more than the player holds, 8 when he has 5, so the stock alone is not
        // enough. He must have an entry for the item already, since its count is read without a
        // check.
        Assert.True(plan.AddRequirement(Peg, KSItemDataCenter.GetHoldItem(Peg)!.Count + 3, addToRecipe: false));
        return plan;
    }
}
