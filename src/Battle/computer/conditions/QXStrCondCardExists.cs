namespace Quorvex.Battle;

/// <summary>Looks for one of some cards at a place of players.</summary>
public sealed class QXStrCondCardExists(QXStrategy strategy, StrategyConditionDef def) : QXStrategyCond(strategy)
{
    private const int InHand = 0, Next = 1, InDeck = 2, Selected = 3;

    private readonly TargetPlayers players = new(strategy.ownerAI, def.Parameter1);
    private readonly int[] m_IDList =
        [.. new[] { def.Parameter3, def.Parameter4, def.Parameter5, def.Parameter6, def.Parameter7 }.Where(id => id != 0)];

    private int m_Type => def.Parameter2;

    internal override bool CheckCondition()
    {
        for (var seat = 0; seat < AI.Seats.Count; seat++)
            if (players.Contains(new(seat)) && CheckPlayerHasCard(seat))
                return true;
        return false;
    }

    private bool CheckPlayerHasCard(int seat)
    {
        var cards = Sim.Cards.GetPlayerCards(seat);
        switch (m_Type)
        {
            case InHand:
                for (var slot = 0; slot < cards.HandCards.Length; slot++)
                    if (CheckCard(cards.HandCards[slot]))
                        return true;
                return AI.ownerRace == KSGlobalEnum.RACE_TYPE.HUMAN && CheckCard(cards.AmbushCard);
            case Next: return CheckCard(cards.NextCard);
            case Selected: return CheckCard(cards[cards.SelectedSlot]);
            case InDeck:
                for (var i = 0; i < m_IDList.Length; i++)
                    if (Sim.Data.FindCard(seat, m_IDList[i]) is not null)
                        return true;
                return false;
            default: return false;
        }
    }

    private bool CheckCard(QXBattleData.Card? card) => card is not null && Array.IndexOf(m_IDList, card.CardID) >= 0;
}
