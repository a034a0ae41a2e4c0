using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>Selects a card. The kinds that derive from it do more with it after a moment, as a human would.</summary>
public class QXStrUsageCardSelect : QXStrategyUsage
{
    // What the record's number means; any other is a card.
    private const int AllNormal = 10, NormalUnit = 11, NormalBuilding = 12, Spell = 13, AllGuard = 14, GuardUnit = 15,
        GuardBuilding = 16, Unit = 17, Building = 18, All = 19;

    private readonly List<int> m_TargetCards = new(QXBattleCardSystem.INVALID_CARD_INDEX);
    private Card? targetCard;
    private int wait;

    internal QXStrUsageCardSelect(QXStrategy strategy, StrategyUsageDef def) : base(strategy, def) => wait = DrawWait();

    /// <summary>The slots whose cards come into question.</summary>
    private protected IReadOnlyList<int> targetCards => m_TargetCards;

    internal sealed override bool CheckUsage()
    {
        targetCard = null;
        if (!CanStart) return false;
        DoCollectionCards();
        return SelectsNothing || SelectTargetCard() is not null;
    }

    internal sealed override void FirstDo()
    {
        if (SelectTargetCard() is { } slot) Select(slot);
    }

    internal sealed override bool Update()
    {
        if (--wait > 0) return false;
        // The hand may have changed meanwhile.
        DoCollectionCards();
        if (SelectTargetCard() is not { } slot) return true;
        Select(slot);
        DoUse(slot);
        return true;
    }

    internal sealed override void Reset() => wait = DrawWait();

    /// <summary>Frames from the choice to the play.</summary>
    private protected virtual int DrawWait() => 0;
    private protected virtual bool CanStart => true;
    private protected virtual bool CanUse(int slot) => Control.Shown(slot) is not null;
    private protected virtual void DoUse(int slot) { }

    /// <summary>Chooses one of <see cref="targetCards"/>.</summary>
    private protected virtual int? Choose() => m_TargetCards.Count == 0 ? null : AI.Random.NextItem(m_TargetCards);

    private bool SelectsNothing => Def.CardID == 0;

    /// <summary>The card chosen earlier is kept while it comes into question, wherever in the hand it is.</summary>
    private int? SelectTargetCard()
    {
        if (targetCard is not null)
            for (var i = 0; i < m_TargetCards.Count; i++)
                if (Control.Shown(m_TargetCards[i]) == targetCard)
                    return m_TargetCards[i];
        var slot = Choose();
        targetCard = slot is { } chosen ? Control.Shown(chosen) : null;
        return slot;
    }

    private void Select(int slot)
    {
        if (Control.Selected != slot) Control.Select(slot);
    }

    private void DoCollectionCards()
    {
        m_TargetCards.Clear();
        if (SelectsNothing) return;
        for (var slot = 0; slot < QXBattleCardSystem.MAX_MAIN_CARD; slot++)
            Add(slot);
        if (AI.ownerRace == KSGlobalEnum.RACE_TYPE.HUMAN) Add(QXBattleCardSystem.AMBUSH_CARD_INDEX);
        Add(QXBattleCardSystem.RACE_CARD_INDEX);

        void Add(int slot)
        {
            if (CanUse(slot) && IsWanted(Control.Shown(slot)!.Def)) m_TargetCards.Add(slot);
        }
    }

    private bool IsWanted(CardDef card)
    {
        var isArmy = card.Type == KSGlobalEnum.CARD_TYPE.ARMY;
        var isBuilding = card.Type == KSGlobalEnum.CARD_TYPE.BUILDING;
        var isNormal = card.DeployRule == KSGlobalEnum.CARD_DEPLOY_RULE.NORMAL;
        var isGuard = card.DeployRule == KSGlobalEnum.CARD_DEPLOY_RULE.DEVIL_ARMY;
        return Def.CardID switch
        {
            AllNormal => isNormal,
            NormalUnit => isNormal && isArmy,
            NormalBuilding => isNormal && isBuilding,
            Spell => card.Type == KSGlobalEnum.CARD_TYPE.COMMON_SKILL,
            AllGuard => isGuard,
            GuardUnit => isGuard && isArmy,
            GuardBuilding => isGuard && isBuilding,
            Unit => isArmy,
            Building => isBuilding,
            All => true,
            var id => card.ID == id,
        };
    }
}
