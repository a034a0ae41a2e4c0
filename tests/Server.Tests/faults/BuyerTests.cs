using System.Globalization;
using System.Text.Json;
using AutoGen;
using static Server.Tests.Wire;

namespace Server.Tests;

/// <summary>
/// Purchases with real money while the program, the server, both or the connection die at any moment. PURCHASES says how many, SEED
/// which.
/// </summary>
public sealed class BuyerTests(RunningServer server, ITestOutputHelper output)
{
    private const int OnOneDevice = 10;

    [Fact]
    public void Each_payment_brings_its_goods_once()
    {
        var (purchases, seed) = (Setting.Of("PURCHASES", 4), Setting.Of("SEED", 1));
        for (var done = 0; done < purchases; done += OnOneDevice)
        {
            using var buyer = new Buyer(server, seed + done, output);
            for (var i = 0; i < Math.Min(OnOneDevice, purchases - done); i++)
                buyer.Buy();
            buyer.Check();
        }
    }

    /// <summary>Two players who take turns on one device.</summary>
    private sealed class Buyer : IDisposable
    {
        private const string Names = "AB";

        private readonly RunningServer server;
        private readonly Random dice;
        private readonly Wire wire;
        private readonly string device;
        private readonly ITestOutputHelper output;

        /// <summary>By the store's numbers; what it has confirmed leaves its file.</summary>
        private readonly Dictionary<string, (int Article, int Account)> paid = [];
        private readonly Dictionary<int, int> diamonds = [];
        private Gamer gamer;
        private int player;
        private (EShopType, int) last;

        public Buyer(RunningServer server, int seed, ITestOutputHelper output)
        {
            (this.server, this.output, dice, wire) = (server, output, new(seed), new(server.LobbyPort));
            output.WriteLine($"seed {seed}");
            gamer = new(server, wire.Port);
            device = gamer.Client.Device;
            foreach (var name in Names)
                using (new Rival(server, device + name)) { }
            TakeTurns();
            TakeTurns();
        }

        /// <summary>One purchase of anything, with one trouble at any moment of it.</summary>
        public void Buy()
        {
            if (dice.Next(4) == 0) TakeTurns();
            var (stall, article) = last = dice.Next(3) == 0 && last.Item2 != 0 ? last : Choose();
            output.WriteLine($"{Names[player]} buys {article}");
            var frames = (int)Math.Pow(2, dice.NextDouble() * 9);
            var trouble = dice.Next(6);
            // Half of the troubles wait for the payment: what comes before it costs nobody anything.
            var begin = dice.Next(2) == 0 ? paid.Count + 1 : 0;
            if (trouble > 3 && begin == 0) Cut();
            UILobby.Instance!.BuyShop(stall, article, 1);
            gamer.Client.Hurry(() =>
            {
                gamer.Agree();
                if (Note() && trouble > 3 && begin > 0) Cut();
                return trouble < 3 && paid.Count >= begin && frames-- < 0 || IsFree();
            });
            if (trouble is 1 or 2)
            {
                output.WriteLine("the server dies");
                server.Kill();
            }
            if (trouble is 0 or 1) Restart();
            gamer.Client.Hurry(() =>
            {
                gamer.Agree();
                Note();
                return IsFree();
            });
            gamer.TakeGifts();
        }

        public void Check()
        {
            foreach (var _ in Names)
            {
                Restart();
                gamer.Client.Hurry(() =>
                {
                    gamer.Agree();
                    return IsFree();
                });
                var me = gamer.Client.Account;
                var goods = paid.Values.Where(purchase => purchase.Account == me.ID.ID).Select(purchase => ShopItem.Resolve(purchase.Article)!).ToList();
                var months = goods.Count(item => item.Packs.Contains("FirstSubscription", StringComparison.Ordinal));
                var expected = diamonds[me.ID.ID] + goods.Sum(item => KSShopConfigDataCenter.GetShopItem(item.SerialNumber).GetValueOrDefault("Packs")?.GetValueOrDefault("Stone") ?? 0)
                    + (months > 0 ? 10 : 0);
                Assert.True(me.Diamond == expected, $"{me.Diamond} diamonds in place of {expected}");
                Assert.True(months == (int)Math.Round(Math.Max(0, me.SubscriptionExpire - Lookups.UnixNow) / 86400.0 / 30), $"{months} months");
                TakeTurns();
            }
            Assert.False(Sales.Contains("\"IsConfirmed\":false", StringComparison.Ordinal), Sales);
        }

        public void Dispose()
        {
            gamer.Dispose();
            wire.Dispose();
        }

        private static string Sales => File.Exists(Path.Combine(Platform.DataFolder, "store.json")) ? File.ReadAllText(Path.Combine(Platform.DataFolder, "store.json")) : "";

        private static bool IsFree() => UILobby.Instance is { } lobby && lobby.DoWork(Array.Empty<object>().GetEnumerator());

        private void TakeTurns()
        {
            player = 1 - player;
            output.WriteLine($"{Names[player]} signs in");
            gamer.SignIn(device + Names[player]);
            diamonds.TryAdd(gamer.Client.Account.ID.ID, gamer.Client.Account.Diamond);
        }

        private void Restart()
        {
            output.WriteLine("the game dies");
            gamer.Kill();
            gamer = new(server, wire.Port, device);
        }

        private void Cut()
        {
            var (kind, way, after) = ((Kind)dice.Next(3), (Way)dice.Next(2), dice.Next(3));
            output.WriteLine($"cut {kind} {after} {way}");
            wire.Break(kind, way, after);
        }

        /// <summary>Diamonds, a month, or a pack with a chest.</summary>
        private (EShopType, int) Choose()
        {
            var stalls = CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>().Where(stall => stall.Type is EShopType.Stone or EShopType.Subscription or EShopType.ArenaPack or EShopType.Banner1).ToArray();
            var stall = stalls[dice.Next(stalls.Length)];
            return (stall.Type, stall.ShopItemID![0].ID);
        }

        /// <summary>True when the store has just been paid.</summary>
        private bool Note()
        {
            if (Sales is not { Length: > 0 } sales) return false;
            var before = paid.Count;
            foreach (var sale in JsonSerializer.Deserialize<Sale[]>(sales)!)
                if (paid.TryAdd(sale.Transaction, (int.Parse(sale.Product, CultureInfo.InvariantCulture), sale.Account))) output.WriteLine("paid");
            return paid.Count > before;
        }

        private sealed record Sale(string Product, string Transaction, int Account);
    }
}
