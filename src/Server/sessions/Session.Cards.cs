/*
 * Spends what the player holds: copies of a card for a level, materials for a special ability,
 * ingredients for a synthesis, items for gold. The handlers check everything first and change the
 * holdings afterwards, then answer with a Sync of the result. Where gold is due, TryPayGold is the
 * last check, since nothing after it can refuse and nothing here pays gold back.
 */
using AutoGen;

namespace Quorvex.Server;

/// <summary>Cards grow and learn, and things are made and sold.</summary>
public sealed partial class Session
{
    /// <summary>
    /// MostThings bounds the count of one kind in a sale, MostKinds the number of kinds.
    /// </summary>
    private const int MostThings = 10_000, MostKinds = 100;

    private void NetCardEvolution(int cardID)
    {
        if (Me.Cards.FirstOrDefault(card => card.SerialNumber == cardID) is not { } held || Card.Resolve(held.Template) is not { } card)
            Refuse(ErrorCode.ERROR_CARD_EVOLUTION_NOT_ENOUGH_CARD);
        else if (KSLimitDataCenter.IsLimit(card.ID)) Refuse(ErrorCode.ERROR_CARD_EVOLUTION_LIMIT);
        else if (card.LookupNextNum(held.Lv) is not { } step) Refuse(ErrorCode.ERROR_CARD_EVOLUTION_LV_OUT_OF_RANGE);
        else if (held.Count < step.Number) Refuse(ErrorCode.ERROR_CARD_EVOLUTION_NOT_ENOUGH_CARD);
        else if (!Rewards.TryPayGold(step.Gold)) Refuse(ErrorCode.ERROR_CARD_EVOLUTION_NOT_ENOUGH_GOLD);
        else
        {
            // The step was looked up with the old level, so copies, gold and experience all belong
            // to the level being left.
            held.Count -= step.Number;
            held.Lv++;
            Learn(step.EXP);
            Tasks.Count("upgrade");
            Down.NetCardEvolutionAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetActivateSpecialAbility(int cardID)
    {
        if (Me.Cards.FirstOrDefault(card => card.SerialNumber == cardID) is not { } held ||
            Card.Resolve(held.Template) is not { SpecialAbilityID: not 0 } card)
        {
            Refuse(ErrorCode.ERROR_ASA_CARD_NOT_FOUND);
            return;
        }
        var needs = new Goods();
        foreach (var (item, number) in KSCardDataCenter.GetMaterials(card))
            needs.Add(new(Item.Category, item), number);
        // Materials are compared before the gold is paid, and taken after it. A card without a
        // known price is refused with the same code as a player with too little gold.
        if (held.IsSPActivated) Refuse(ErrorCode.ERROR_ASA_ALREADY_ACTIVATED);
        else if (needs.All.Any(need => Me.CountOf(need.Key) < need.Value)) Refuse(ErrorCode.ERROR_ASA_ITEM_NOT_ENOUGH);
        else if (KSCardDataCenter.GetSpecialAbilityCost(card) is not { } price || !Rewards.TryPayGold(price))
            Refuse(ErrorCode.ERROR_ASA_COST_NOT_ENOUGH);
        else
        {
            foreach (var (id, count) in needs.All)
                Rewards.Take(id, count);
            held.IsSPActivated = true;
            Down.NetActivateSpecialAbilityAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetSynthesis(SynthEvent order)
    {
        var work = new Workshop(Me);
        // Plan has to run first: its code decides whether Gold and Difference may be used.
        var result = work.Plan(order);
        if (result != ErrorCode.SUCCEED) Refuse(result);
        else if (!Rewards.TryPayGold(work.Gold)) Refuse(ErrorCode.ERROR_SYNTHESIS_COST_NOT_ENOUGH);
        else
        {
            // Difference is signed: 2 gives two things, -3 takes three.
            foreach (var (id, count) in work.Difference)
                if (count > 0) Rewards.Give(id, (int)count);
                else Rewards.Take(id, (int)-count);
            Down.NetSynthesisAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetSale(Dictionary<CoreID, int> cid2Num)
    {
        var items = Me.Items.ToDictionary(item => item.ID);
        long price = 0;
        // This pass just checks and adds up, so that one bad entry refuses the whole sale before
        // anything has left the player.
        foreach (var (id, count) in cid2Num)
        {
            // The first arm that fits decides the code, and the later ones rely on the item found
            // in the first. Counts below 1 are refused, since a negative one would add items when
            // it is subtracted below.
            var fault = !items.TryGetValue(id, out var held) || Item.Resolve(held.Template) is not { } item ? ErrorCode.ERROR_SALE_NOT_FOUND
                : item.Sale <= 0 ? ErrorCode.ERROR_SALE_CANT
                : count is < 1 or > MostThings || cid2Num.Count > MostKinds ? ErrorCode.ERROR_SALE_LIMIT
                : count > held.Count ? ErrorCode.ERROR_SALE_NUMBER
                : ErrorCode.SUCCEED;
            if (fault != ErrorCode.SUCCEED)
            {
                Refuse(fault);
                return;
            }
            // The product is taken as long: 10,000 pieces at 1,000,000 make 10,000,000,000, which
            // no int holds.
            price += (long)count * Item.Resolve(held!.Template)!.Sale;
        }
        foreach (var (id, count) in cid2Num)
            items[id].Count -= count;
        Me.Account.Gold = Goods.Sum(Me.Account.Gold, price);
        Down.NetSaleAck.Send(Net, ErrorCode.SUCCEED, Sync());
    }

    /// <summary>Experience raises the player's own level.</summary>
    private void Learn(int experience)
    {
        var account = Me.Account;
        account.Exp = Goods.Sum(account.Exp, experience);
        // Level 1 reads the row MinEvolutionID. One gain may raise several levels, and the rest is
        // kept: with steps of 20 and 50, 75 points go to 55 and then to 5, two levels up. Past the
        // last row, or at a step without a positive number, the loop ends and the experience
        // stays.
        while (Rules.MinEvolutionID + account.Level - 1 is var row && row <= Rules.MaxEvolutionID &&
            CardEvolution.Resolve(row) is { Number: > 0 } step && account.Exp >= step.Number)
        {
            account.Exp -= step.Number;
            account.Level++;
        }
    }
}
