namespace Quorvex.Battle;

/// <summary>Decides when a skill fires.</summary>
public abstract class KSSkillTriggerCond
{
    public KSSkill skill { get; private set; } = null!;
    protected BattleSim Sim => skill.Sim;
    protected SkillDef Def => skill.Def;

    /// <summary>Reads the parameters of the skill.</summary>
    internal virtual void Initial(KSSkill skill) => this.skill = skill;

    /// <summary>
    /// Asks once for one event. The answer may roll dice, move clocks and even take the skill from its unit.
    /// </summary>
    internal virtual bool CheckConditon() => false;

    /// <summary>Hands over what the condition remembers.</summary>
    internal virtual void Visit<V>(ref V v) where V : struct, IStateVisitor { }
}
