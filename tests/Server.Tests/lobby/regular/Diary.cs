using AutoGen;

namespace Server.Tests;

/// <summary>What a player has each evening, and what has come of the day.</summary>
internal sealed class Diary
{
    private (int Cards, int Levels, int Paid, int Battles, int Wins) before;

    public string Last { get; private set; } = "";

    public void Write(int day, int friendly, long serverMemory)
    {
        var account = QXClient.Account!;
        CardEntity[] cards = [.. account.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!)];
        var now = (Cards: cards.Length, Levels: cards.Sum(static card => card.Lv - 1), Paid: cards.Sum(PaidFor), Battles: account.BattleCount, Wins: account.CareerWins);
        UICard[] ripe = [.. UICardPage.Instance!.Cards.Where(static card => card.CanEvolute)];
        Last = $"day {day}: {account.Trophy} trophies, {account.Gold} gold, {account.Diamond} diamonds, {now.Cards} cards (+{now.Cards - before.Cards}), "
            + $"{now.Levels - before.Levels} upgrades for {now.Paid - before.Paid} gold ({ripe.Count(CanPay)} of {ripe.Length} left for tomorrow), {now.Battles - before.Battles} battles ({now.Wins - before.Wins} won), {friendly} with the friend so far, "
            + $"{serverMemory >> 20} MB in the server, {GC.GetTotalMemory(true) >> 20} in the game";
        before = now;
    }

    private static int PaidFor(CardEntity card) => Enumerable.Range(1, card.Lv - 1).Sum(level => Card.Resolve(card.Template)!.LookupNextNum(level)!.Gold);

    private static bool CanPay(UICard card) => card.Evolution!.Gold <= QXClient.Account!.Gold;
}
