using AutoGen;

namespace Server.Tests;

/// <summary>Somebody new who wants to play. He looks at the town for a moment, takes what comes, and taps "Battle" again.</summary>
public sealed class FirstHourTests(RunningServer server) : IDisposable
{
    /// <summary>Seconds that he looks, one for each fight. Sometimes his finger is on its way when something comes.</summary>
    private static readonly double[] Looks = [1, 4.2, 5, 0.3, 6, 3, 4.3, 6];

    private static readonly TimeSpan Match = TimeSpan.FromMinutes(7);

    /// <summary>In this time he has seen what has come.</summary>
    private const double Reaction = 0.5;

    private readonly TimeSpan today = server.Time.Offset;
    private UIGenericWindow? seen;
    private int came;

    public void Dispose() => server.Time.Offset = today;

    [Fact]
    public void Battle_always_wins_one_window_at_most_comes_between_two_fights_and_boxes_hold_new_cards()
    {
        using var gamer = new Gamer(server, device: LeaveSchool(), isPupil: true);
        var starters = gamer.Client.Account.CardBackpack!.Length;
        OpenChests(gamer);
        var gifts = 0;
        foreach (var look in Looks)
        {
            (seen, came) = (null, 0);
            var (start, cameAt) = (Clock.Real, double.PositiveInfinity);
            while (Clock.Real - start < look)
            {
                Look();
                if (came > 0) cameAt = Math.Min(cameAt, Clock.Real);
                gamer.Client.Skip(0.02);
                gamer.Client.Engine.Step();
            }
            if (Clock.Real - cameAt > Reaction) Take(gamer);
            if (UILobby.Instance is { IsMatching: false })
            {
                if (came > 0) OpenChests(gamer);
                // A match that he has missed is told of in a box, which he reads first.
                gamer.Client.Until(() =>
                {
                    gamer.Agree();
                    return UIMessage.Instance is { isShown: false };
                });
                gamer.Client.AtOnce(() => gamer.Client.Engine.Tap(((UiNode)Scene.Find("Town/Battle")!).WorldRect.Center));
                gamer.Rest();
                Assert.True(UILobby.Instance is not { IsMatching: false } || UIMessage.Instance!.isShown, $"\"Battle\" does nothing after {look} s, below {UIWindowManager.TopWindow?.Node.Name}");
            }
            Assert.InRange(came, 0, 1);
            gifts += came;
            Fight(gamer);
            server.Time.Offset += Match;
        }
        Assert.InRange(gifts, 2, Looks.Length);
        Assert.InRange(gamer.Client.Account.CardBackpack!.Length, starters + 4, int.MaxValue);
    }

    /// <summary>Matches run so fast here that he is always late. Better cards make up for it.</summary>
    private string LeaveSchool()
    {
        using var client = Client.InLobby(server);
        foreach (var chest in new[] { 520010001, 520010004 })
            client.Succeed(QXClient.TutorialChest(chest));
        var player = client.Account.ID.ID;
        CardEntity[] cards = [.. client.Account.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!)];
        server.Kill(file =>
        {
            using var storage = new Quorvex.Server.Storage(file);
            foreach (var card in cards)
            {
                card.Lv = 8;
                storage.Put(player, card.ID, storage.Pack(card));
            }
        });
        return client.Device;
    }

    /// <summary>Counts what opens though he has touched nothing for a while.</summary>
    private void Look()
    {
        if (UIWindowManager.TopWindow is { } window && seen is null && Clock.Real - Engine.Current!.TouchedAt > 1) came++;
        seen = UIWindowManager.TopWindow;
    }

    /// <summary>Does what the game wants, until the town is free or the next fight begins.</summary>
    private void Take(Gamer gamer) => gamer.Client.Hurry(() =>
    {
        Look();
        if (UILobby.Instance is not { IsMatching: false } lobby) return true;
        if (UIWindowManager.Count == 0 && !lobby.IsRevealing && UICardDeck.Instance!.state == UICardDeck.State.Normal)
        {
            lobby.GotoPage("Town");
            return !lobby.PageManager.IsMoving;
        }
        gamer.Agree();
        if (UIWindowManager.TopWindow is { } window and not (UIGuideWindow or LoginRewardWindow)) window.Close();
        else FirstDayTests.Follow(gamer);
        return false;
    });

    /// <summary>Tries all, for the server knows which are ready, and lets the next one take its time.</summary>
    private static void OpenChests(Gamer gamer)
    {
        int[] won = [.. gamer.Client.Account.ChestList!.Select(static id => ChestEntity.Resolve(id.ID)).OfType<ChestEntity>().Select(static chest => chest.SerialNumber)];
        (int Chest, EChestUnlockMode How)[] wishes =
        [
            (0, EChestUnlockMode.DailyFreeOpen), (0, EChestUnlockMode.DailyCrownOpen),
            .. won.Select(static chest => (chest, EChestUnlockMode.NormalOpen)), .. won.Select(static chest => (chest, EChestUnlockMode.StartCountdown)),
        ];
        foreach (var (chest, how) in wishes)
            gamer.Client.Wait(QXClient.UnlockChest(chest, how));
        gamer.TakeGifts();
    }

    /// <summary>A computer plays for him. On a busy machine the match can be over before he comes.</summary>
    private static void Fight(Gamer gamer)
    {
        var (battle, hasLeft) = ((QXBattle?)null, false);
        gamer.Client.Hurry(() =>
        {
            gamer.Agree();
            if (QXBattle.Instance is { Sim.State: not Quorvex.Battle.State.WAIT_START } now && now != battle) Gamer.PutComputer(battle = now);
            if (Scene.Find("Result") is UiNode { IsActive: true } result) gamer.Client.Engine.Tap(result.WorldRect.Center);
            hasLeft |= QXModuleManager.current is not UILobby;
            return hasLeft && QXModuleManager.current is UILobby && QXModuleManager.Loading is { Node.Active: false };
        });
    }
}
