namespace Quorvex.Battle;

/// <summary>A skill that another one casts, in the name of the same unit and player.</summary>
public sealed class KSTriggeredSkill : KSSkill
{
    internal KSTriggeredSkill(SkillDef def, KSSkill caller)
        : base(caller.Sim, def, caller.OwnAI, caller.PlayerID, caller.level, caller.levelRatio) { }
}
