namespace Quorvex.Battle;

/// <summary>Never fires.</summary>
public sealed class KSFieldTriggerSkillCond : KSSkillTriggerCond;
