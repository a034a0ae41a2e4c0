namespace Quorvex.Battle;

/// <summary>Compares the ready uses of race cards. A player who has set a card aside counts as one less than none.</summary>
public sealed class QXStrCondRaceSkill(QXStrategy strategy, StrategyConditionDef def) : QXStrCondBasicCount(strategy, def)
{
    private protected override int Count
    {
        get
        {
            var count = 0;
            for (var seat = 0; seat < AI.Seats.Count; seat++)
                if (Players.Contains(new(seat)))
                    count += GetRaceSkillUseCount(seat);
            return count;
        }
    }

    private int GetRaceSkillUseCount(int seat)
    {
        var cards = Sim.Cards.GetPlayerCards(seat);
        if (cards.AmbushCard is not null) return -1;
        if (cards.RaceCard is not { } race) return 0;
        return race.MaxReadyCount == 0 && AI.Seats[seat].CanDeploy(QXBattleCardSystem.RACE_CARD_INDEX) ? 1 : race.CurReadyCount;
    }
}
