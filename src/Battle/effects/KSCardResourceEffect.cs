namespace Quorvex.Battle;

/// <summary>Changes the cost of cards.</summary>
public sealed class KSCardResourceEffect : KSEffect
{
    private const int HighestCost = 10;

    private int m_Count => Def.EffectCond1.Int;
    private int m_Type => Def.EffectCond2.Int;

    internal override void DoEffect()
    {
        if (skill.scope is not KSSkillCardScope scope) return;
        if (m_Type == KSBattleResourceEffect.Crystals)
        {
            foreach (var card in scope.CardList)
                Change(card);
            foreach (var card in scope.CardSpecialAbilityList)
                if (card.SPCard is { } special)
                    Change(special);
        }
        for (var i = 0; i < scope.BattleCardList.Count; i++)
            if (i == 0 || scope.BattleCardList[i].Seat != scope.BattleCardList[i - 1].Seat)
                Sim.View.CostsChanged(scope.BattleCardList[i].Seat);
    }

    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();

    private void Change(QXBattleData.Card card) => card.Cost = Math.Clamp(card.Cost + m_Count, 0, HighestCost);
}
