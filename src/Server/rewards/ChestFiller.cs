using static Quorvex.KSChestConfigDataCenter;
using static Quorvex.KSGlobalEnum;

namespace Quorvex.Server;

/// <summary>Decides what is in a chest, be it won, given, bought or a prize.</summary>
public sealed class ChestFiller
{
    private readonly AutoGen.ChestConfig chest;
    private readonly SChestExtends? extends;
    private readonly Luck luck;
    private readonly IReadOnlySet<CoreID> known;
    private readonly Goods goods = new();

    private ChestFiller(AutoGen.ChestConfig chest, Luck luck, IReadOnlySet<CoreID> known)
    {
        (this.chest, this.luck, this.known) = (chest, luck, known);
        if (chest.Extends.Length > 0) extends = GetChestExtends(chest.SerialNumber);
    }

    /// <param name="known">The cards that the player has.</param>
    public static Goods Fill(AutoGen.ChestConfig chest, Luck luck, IReadOnlySet<CoreID> known)
    {
        var filler = new ChestFiller(chest, luck, known);
        filler.AddMoney();
        filler.AddCards();
        filler.AddChips();
        filler.AddMaterials();
        if (filler.extends?.MultipleContent is { } more) filler.goods.Add(more.ID, more.Num);
        return filler.goods;
    }

    private IEnumerable<AutoGen.ArenaConfig> Arenas => KSArenaConfigDataCenter.Arenas.Where(row => row.Arena <= chest.Arena);

    private void AddMoney()
    {
        goods.Add(Goods.GoldID, Amount(chest.Resource));
        if (luck.Happens(chest.StoneProb)) goods.Add(Goods.DiamondID, Amount(chest.StoneNum));
    }

    /// <summary>The rare ones first; what they leave of the total is common.</summary>
    private void AddCards()
    {
        var kinds = KindsByRarity();
        var left = chest.Total;
        for (var rarity = CARD_RARITY.LENGENDARY; rarity >= CARD_RARITY.COMMON; rarity--)
        {
            var count = rarity switch
            {
                CARD_RARITY.LENGENDARY => Count(chest.Legendary),
                CARD_RARITY.EPIC => Count(chest.Epic),
                CARD_RARITY.RARE => Count(chest.Rare),
                _ => chest.Normal ? left : 0,
            };
            left -= AddKinds(rarity, Math.Min(count, left), kinds[(int)rarity]);
        }
    }

    /// <summary>One of each rarity, and some more.</summary>
    private int[] KindsByRarity()
    {
        var kinds = new int[(int)CARD_RARITY.LENGENDARY + 1];
        Array.Fill(kinds, 1);
        if (chest.ExtraCardRarityProb.Length == 0) return kinds;
        for (var more = Count(chest.ExtraCardKindProb); more > 0; more--)
            kinds[1 + "NREL".IndexOf(luck.Weighted(Letters(chest.ExtraCardRarityProb)), StringComparison.Ordinal)]++;
        return kinds;
    }

    /// <summary>Spreads copies over kinds of a rarity, and tells how many there were in the end.</summary>
    private int AddKinds(CARD_RARITY rarity, int count, int kinds)
    {
        var cards = Cards(rarity).ToList();
        var given = 0;
        if (Promised(rarity) is { } promised)
        {
            // Its number is told, so it holds; without one the card takes the place of any other.
            given = promised.Num > 0 ? promised.Num : Math.Max(1, Share(count, kinds));
            goods.Add(promised.ID, given);
            kinds--;
            if (cards.Count > 1) cards.Remove(promised.ID);
        }
        var left = Math.Max(0, count - given);
        for (kinds = Math.Min(Math.Max(kinds, 1), cards.Count); kinds > 0 && left > 0; kinds--)
        {
            var share = Share(left, kinds);
            goods.Add(Draw(cards), share);
            left -= share;
            given += share;
        }
        return given;
    }

    /// <summary>What the player has never had comes first: a find is worth more than a pile.</summary>
    private CoreID Draw(List<CoreID> cards)
    {
        var finds = cards.FindAll(card => !known.Contains(card));
        var drawn = luck.Take(finds.Count > 0 ? finds : [.. cards]);
        cards.Remove(drawn);
        return drawn;
    }

    /// <summary>The part of the first of several kinds: any, but about as much as the others get.</summary>
    private int Share(int count, int kinds) => kinds <= 1 ? count : luck.Between(1, Math.Max(1, (2 * count / kinds) - 1));

    private SChestExtendsContent? Promised(CARD_RARITY rarity) =>
        new[] { extends?.MustContent, extends?.ForcedContent }.FirstOrDefault(content =>
            content?.ID.Category == AutoGen.Card.Category && AutoGen.Card.Resolve(content.ID.ID)?.Rarity == (int)rarity);

    private IEnumerable<CoreID> Cards(CARD_RARITY rarity) =>
        from arena in Arenas
        from card in arena.CardsOf(rarity) ?? []
        where KSArenaConfigDataCenter.IsPublished(card) && !KSLimitDataCenter.IsLimit(card)
        where extends?.RaceContent is not { } race || AutoGen.Card.Resolve(card.ID)!.Race == race.Num
        select card;

    /// <summary>Pieces of one card: of that which the chest names, else of a legend.</summary>
    private void AddChips()
    {
        var count = luck.Happens(chest.ChipProb) ? Count(chest.ChipNum) : 0;
        if (Named() is { } named)
        {
            goods.Add(named.ID, Math.Max(named.Num, count));
            return;
        }
        var chips = Cards(CARD_RARITY.LENGENDARY).Select(card => AutoGen.Card.Resolve(card.ID)!.CardChipID).OfType<CoreID[]>()
            .SelectMany(chip => chip.Take(1)).ToList();
        if (count > 0 && chips.Count > 0) goods.Add(luck.Take(chips), count);
    }

    private SChestExtendsContent? Named()
    {
        if (extends?.MustContent is { } must && IsChip(must.ID)) return must;
        if (extends?.ChipContent is { } chip) return chip;
        if (extends?.ZodiacContent is not { } sign || sign.ID != CoreID.Empty) return extends?.ZodiacContent;
        // Any sign may come, or none shines now.
        if (!chest.Extends.Contains(EXTENDS_ZODIAC_RANDOM, StringComparison.Ordinal)) return null;
        var signs = CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ZodiacActivity>()
            .SelectMany(row => row.Item?.Take(1) ?? []).Distinct().ToList();
        return signs.Count > 0 ? sign with { ID = luck.Take(signs) } : null;
    }

    private void AddMaterials()
    {
        var kinds = Count(chest.MaterialKindProb);
        var given = new HashSet<CoreID>();
        if (extends?.MustContent is { } must && must.ID.Category == AutoGen.Item.Category && !IsChip(must.ID))
        {
            goods.Add(must.ID, must.Num);
            given.Add(must.ID);
            kinds--;
        }
        for (; kinds > 0; kinds--)
        {
            // A size of which nothing is left would leave the chest with fewer kinds than it promises.
            var sizes = Letters(chest.MaterialRarityProb).FindAll(size => size.Weight > 0 && Materials(size.Letter).Except(given).Any());
            if (sizes.Count == 0) return;
            var size = luck.Weighted(sizes);
            var item = luck.Take(Materials(size).Except(given).ToList());
            given.Add(item);
            if (RecordTexts.Json(chest, chest.MaterialNum)?.Member(size.ToString()) is { } range)
                goods.Add(item, luck.Between(range.NumberAt(0), range.NumberAt(1)));
        }
    }

    private IEnumerable<CoreID> Materials(char size) =>
        Arenas.SelectMany(arena => size switch { 'S' => arena.Small, 'M' => arena.Medium, _ => arena.Large } ?? []);

    private int Amount(string text)
    {
        if (text.Length == 0) return 0;
        var range = RecordTexts.Numbers(chest, text);
        return luck.Between(range[0], range[^1]);
    }

    private int Count(string text) =>
        text.Length > 0 && WeightedCount.Read(chest, text) is { } count ? luck.Weighted(count.Choices) : 0;

    private List<(char Letter, int Weight)> Letters(string text) =>
        [.. RecordTexts.Json(chest, text).Members().Select(entry => (entry.Name[0], entry.Value.TryNumber(out var weight) ? weight : 0))];
}
