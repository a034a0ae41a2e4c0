namespace Quorvex.Server;

/// <summary>A chest that has been opened, for the screen that shows it.</summary>
/// <param name="ID">Its <see cref="AutoGen.ChestConfig"/>.</param>
/// <param name="Benefits">What the subscription has added.</param>
public sealed record OpenedChest(int ID, Goods Goods, List<AutoGen.ESubscriptionContent> Benefits);

/// <summary>What a player gains and spends.</summary>
public sealed class Rewards(World world, Player player)
{
    private const string Draws = "Draws", Count = "Count";

    private AutoGen.Account Account => player.Account;

    /// <summary>New dice, other ones for each player and each time.</summary>
    public Luck NewLuck()
    {
        var draws = world.Changes.Secret(player, Draws);
        var count = draws.getAttribute(Count).ToInt32() + 1;
        draws.setAttribute(Count, count);
        return new(Seed(world.Seed, player.ID, count));
    }

    public void Give(Goods goods)
    {
        foreach (var (id, count) in goods.All)
            Give(id, count);
    }

    public void Give(CoreID id, int count)
    {
        if (id == Goods.GoldID) Account.Gold = Goods.Sum(Account.Gold, count);
        else if (id == Goods.DiamondID) Account.Diamond = Goods.Sum(Account.Diamond, count);
        else if (id == Goods.TicketID) Account.Tickets = Goods.Sum(Account.Tickets, count);
        else if (id.Category == AutoGen.Card.Category) GiveCard(id.ID, count);
        else if (id.Category == AutoGen.Item.Category) GiveItem(id.ID, count);
        else throw new ArgumentException($"nobody can own {id}", nameof(id));
    }

    /// <summary>Uses up pieces of an item; who calls this has counted them.</summary>
    public void Take(CoreID item, int count)
    {
        var held = player.Items.First(held => held.Template == item.ID);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, held.Count);
        held.Count -= count;
    }

    /// <summary>False, and nothing spent, where that is more than the player has.</summary>
    public bool TryPayGold(long price)
    {
        if (price > Account.Gold) return false;
        Account.Gold -= (int)price;
        return true;
    }

    public bool TryPayDiamonds(long price)
    {
        if (price > Account.Diamond) return false;
        Account.Diamond -= (int)price;
        return true;
    }

    /// <summary>Gives the player what is in a chest, or in several of a kind.</summary>
    /// <param name="extraDiamonds">Come on top of all, as a benefit of the subscription.</param>
    public OpenedChest Open(AutoGen.ChestConfig chest, int count = 1, int? extraDiamonds = null)
    {
        var goods = new Goods();
        var luck = NewLuck();
        var known = player.Cards.Select(static card => new CoreID(AutoGen.Card.Category, card.Template)).ToHashSet();
        for (; count > 0; count--)
        {
            goods.Add(ChestFiller.Fill(chest, luck, known));
            known.UnionWith(goods.All.Select(static entry => entry.Key));
        }
        goods.Add(Goods.DiamondID, extraDiamonds ?? 0);
        Give(goods);
        return new(chest.SerialNumber, goods, extraDiamonds is null ? [] : [AutoGen.ESubscriptionContent.FreeChest]);
    }

    /// <summary>Puts a chest into a free slot, where there is one.</summary>
    public AutoGen.ChestEntity? TryKeep(AutoGen.ChestConfig chest)
    {
        if (!KSChestConfigDataCenter.CheckChestList(Account)) return null;
        var entity = world.Changes.Add<AutoGen.ChestEntity>(player);
        (entity.Template, entity.UnlockDate, entity.ADUnlockTimes) = (chest.SerialNumber, 0, 0);
        var slots = Account.ChestList ?? [];
        var free = Array.IndexOf(slots, KSChestConfigDataCenter.EmptySlot);
        Account.ChestList = free < 0 ? [.. slots, entity.ID] : [.. slots[..free], entity.ID, .. slots[(free + 1)..]];
        return entity;
    }

    private void GiveCard(int template, int count)
    {
        if (player.Cards.FirstOrDefault(card => card.Template == template) is { } held)
        {
            held.Count = Goods.Sum(held.Count, count);
            return;
        }
        var card = world.Changes.Add<AutoGen.CardEntity>(player);
        (card.Template, card.Lv, card.Count) = (template, 1, count);
        Account.CardBackpack = [.. Account.CardBackpack ?? [], card.ID];
        new Tasks(world, player).Count("find");
    }

    private void GiveItem(int template, int count)
    {
        if (player.Items.FirstOrDefault(item => item.Template == template) is { } held)
        {
            held.Count = Goods.Sum(held.Count, count);
            return;
        }
        var item = world.Changes.Add<AutoGen.ItemEntity>(player);
        (item.Template, item.Count) = (template, count);
        Account.ItemBackpack = [.. Account.ItemBackpack ?? [], item.ID];
    }

    /// <summary>Mixes the three so well that neighbours have nothing in common.</summary>
    private static int Seed(int world, int account, int draw)
    {
        var mixed = ((ulong)(uint)world << 32 ^ (uint)account) * 0x9E3779B97F4A7C15 + (uint)draw;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return (int)(mixed >> 33);
    }
}
