namespace Quorvex.Battle;

public sealed class CardDef(AutoGen.Card record, IReadOnlyList<int> specialSkillIDs)
{
    /// <summary>For the view; rules read the fields below.</summary>
    public AutoGen.Card Record { get; } = record;

    public int ID { get; } = record.SerialNumber;
    public KSGlobalEnum.CARD_TYPE Type { get; } = (KSGlobalEnum.CARD_TYPE)record.Type;
    public KSGlobalEnum.CARD_DEPLOY_RULE DeployRule { get; } = (KSGlobalEnum.CARD_DEPLOY_RULE)record.DeployRule;
    public int Rarity { get; } = record.Rarity;
    public int Cost { get; } = record.Cost;
    public int Count { get; } = record.Count;
    public int MaxLV { get; } = record.MaxLV;
    public FInt32 DeployTime { get; } = new(record.DeployTime);

    /// <summary>The unit that the card summons, or the skill that it casts.</summary>
    public int CallID { get; } = record.CallID;
    public int AISpecialRule { get; } = record.AISpecialRule;
    public int SpecialAbilityID { get; } = record.SpecialAbilityID;
    public int SpecialAbilityType { get; } = record.SpecialAbilityType;

    /// <summary>Skills cast when the card is played, in order; an id may lack its record.</summary>
    public IReadOnlyList<int> SpecialSkillIDs { get; } = specialSkillIDs;

    public override string ToString() => Record.ID.ToString();
}
