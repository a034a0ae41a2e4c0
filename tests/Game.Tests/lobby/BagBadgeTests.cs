/*
 * Gives an account one stack of shards and at most one usable card, lets a QXNotification
 * component run for a step and reads the count for Material. The account is static, so it is set
 * before the component starts and cleared in Dispose.
 */
using AutoGen;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>The bag tells when a card can be made of what is in it.</summary>
public sealed class BagBadgeTests : IDisposable
{
    private const int LancerShard = 140110101, LancerStar = 140120101, RoyalLancer = 101240100, StarLancer = 101250100;

    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;

    public BagBadgeTests()
    {
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(Path.Combine(ContentFolder.Path, ContentFolder.DataSheet)));
        Lookups.Account = Account.Resolve(1);
    }

    public void Dispose()
    {
        Lookups.Account = null;
        engine.Dispose();
        CoreObjectProxyManager.Instance.unload();
        Directory.Delete(folder, recursive: true);
    }

    /// <param name="own">A card that the player has, at its level; none for 0.</param>
    [Theory]
    [InlineData(LancerShard, 19, 2000, 0, 0, 0)]
    [InlineData(LancerShard, 20, 1999, 0, 0, 0)]
    [InlineData(LancerShard, 20, 2000, 0, 0, 1)]
    [InlineData(LancerShard, 20, 2000, RoyalLancer, 4, 1)]
    [InlineData(LancerShard, 20, 2000, RoyalLancer, 5, 0)]
    [InlineData(LancerStar, 20, 2000, 0, 0, 1)]
    [InlineData(LancerStar, 20, 2000, StarLancer, 1, 0)]
    public void Shards_count_while_they_make_a_card_of_use(int item, int held, int gold, int own, int level, int count)
    {
        // Where own is 0 the card entity stays in the backpack, but with template 0 and level 0.
        var (account, shards, card) = (Lookups.Account!, ItemEntity.Resolve(1)!, CardEntity.Resolve(1)!);
        (shards.Template, shards.Count, card.Template, card.Lv) = (item, held, own, level);
        (account.ItemBackpack, account.CardBackpack, account.Gold) = ([shards.ID], [card.ID], gold);

        var lobby = new Node("Lobby");
        lobby.SetParent(null);
        lobby.Add<QXNotification>();
        engine.Step();
        Assert.Equal(count, QXNotification.Check(ENotifyID.Material));
    }
}
