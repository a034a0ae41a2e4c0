namespace Quorvex.Battle;

/// <summary>Finds the targets of a skill. This kind is the unit itself; the others derive from it.</summary>
public partial class KSSkillScope
{
    /// <summary>Whose units count, from the skill's player.</summary>
    public enum TARGET_SIDE_TYPE { LOCAL, RANDOM_OPP, LOCAL_AND_RANDOM_OPP, ALLY, OPPONENT, BOTH }

    private KSScopeExcluded? m_Excluded;

    public KSSkill skill { get; private set; } = null!;
    protected BattleSim Sim => skill.Sim;
    protected SkillDef Def => skill.Def;

    /// <summary>
    /// The targets of the last <see cref="DoScope"/>. A nested cast of the same skill fills it anew: who acts on them walks
    /// a pooled copy.
    /// </summary>
    public List<KSQuorvexAI> TargetList { get; } = [];

    /// <summary>The point of the last <see cref="DoScope"/>.</summary>
    public FVector3 TargetPos { get; private protected set; }

    /// <summary>Where the view shows what a unit does. Many kinds never set a point: theirs is the skill's.</summary>
    internal virtual FVector3 SeenAt => TargetPos == FVector3.Zero ? skill.targetPos : TargetPos;

    internal static KSSkillScope Create(KSSkill skill)
    {
        var scope = skill.Def.ScopeType switch
        {
            KSSkill.SKILL_SCOPE.SELF => new KSSkillScope(),
            KSSkill.SKILL_SCOPE.BATTLE_RESOURCE => new KSSkillBattleFieldScope(),
            KSSkill.SKILL_SCOPE.SPECIFIC => new KSSkillCardScope(),
            KSSkill.SKILL_SCOPE.DIRECTION => new KSSkillDirectionScope(),
            KSSkill.SKILL_SCOPE.AREA => new KSSkillRangeScope(),
            KSSkill.SKILL_SCOPE.CATAPULT => new KSSkillSpringScope(),
            KSSkill.SKILL_SCOPE.DRAW => new KSSkillDragScope(),
            KSSkill.SKILL_SCOPE.HIT => new KSSkillHitScope(),
            KSSkill.SKILL_SCOPE.RIDE => new KSSkillRideScope(),
            KSSkill.SKILL_SCOPE.DEVIL => new KSSkillBossScope(),
            KSSkill.SKILL_SCOPE.TWO_GROUP => new KSSkillTwoGroupScope(),
            KSSkill.SKILL_SCOPE.LINK_AI => new KSSkillLinkAiScope(),
            KSSkill.SKILL_SCOPE.RANDOM_POS => new KSSkillRandPosScope(),
            _ => null,
        };
        if (scope is null)
        {
            skill.Sim.LogError($"KSSkill SkillData[{skill.Def}] ScopeType[{(int)skill.Def.ScopeType}] Miss...");
            scope = new();
        }
        scope.Initial(skill);
        return scope;
    }

    /// <summary>Reads the parameters of the skill.</summary>
    internal virtual void Initial(KSSkill skill)
    {
        this.skill = skill;
        m_Excluded = Sim.Content.Exclusion(Def.ExcludedCondID.Int);
    }

    /// <summary>Finds the targets anew. False drops the cast.</summary>
    internal virtual bool DoScope()
    {
        TargetList.Clear();
        if (skill.OwnAI is { } owner && !CheckExcluded(owner)) TargetList.Add(owner);
        TargetPos = skill.OwnAI?.Position ?? skill.targetPos;
        return true;
    }

    public bool CheckExcluded(KSQuorvexAI unit) => m_Excluded?.CheckExcluded(unit) ?? false;

    /// <summary>Hands over what the scope remembers from one cast to the next.</summary>
    internal virtual void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Values(nameof(TargetList), TargetList);
        v.Value(nameof(TargetPos), TargetPos);
    }
}
