using System.Text;
using AutoGen;

namespace Server.Tests;

/// <summary>What a player has each evening, and what has come of the day: a line a day.</summary>
internal sealed class Diary
{
    private readonly StringBuilder text = new("day  trophies    gold diamonds  cards  new  upgrades  battles  wins  ripe  server MB  game MB\n");
    private (int Cards, int Levels, int Battles, int Wins) last;

    public void Write(int day, long memory)
    {
        var account = QXClient.Account!;
        CardEntity[] cards = [.. account.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!)];
        var now = (Cards: cards.Length, Levels: cards.Sum(static card => card.Lv - 1), Battles: account.BattleCount, Wins: account.CareerWins);
        var ripe = cards.Count(static card => Card.Resolve(card.Template)!.LookupNextNum(card.Lv) is { } next && card.Count >= next.Number);
        text.AppendLine($"{day,3}{account.Trophy,10}{account.Gold,8}{account.Diamond,9}{now.Cards,7}{now.Cards - last.Cards,5}{now.Levels - last.Levels,10}"
            + $"{now.Battles - last.Battles,9}{now.Wins - last.Wins,6}{ripe,6}{memory >> 20,11}{GC.GetTotalMemory(true) >> 20,9}");
        last = now;
    }

    public override string ToString() => text.ToString();
}
