namespace Quorvex.Battle;

/// <summary>Fires when a cool-down is over.</summary>
public sealed class KSCDSkillCond : KSSkillTriggerCond
{
    /// <summary>Whether somebody must be in range. Walking and killing conditions ask the same.</summary>
    public enum LAUNCH_TYPE { DIRECTOR, RANGE }

    internal override bool CheckConditon() => throw new NotImplementedException("G skills");
}
