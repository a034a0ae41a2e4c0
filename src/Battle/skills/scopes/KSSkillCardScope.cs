namespace Quorvex.Battle;

/// <summary>Chooses cards of players' hands.</summary>
public sealed class KSSkillCardScope : KSSkillScope
{
    /// <summary>The slots of the cards chosen in hands, as seat and slot.</summary>
    public List<(int Seat, int Slot)> BattleCardList { get; } = [];

    /// <summary>The cards chosen: ordinary ones, and special sides.</summary>
    public List<QXBattleData.Card> CardList { get; } = [];
    public List<QXBattleData.Card> CardSpecialAbilityList { get; } = [];

    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
