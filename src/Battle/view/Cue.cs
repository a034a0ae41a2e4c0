namespace Quorvex.Battle;

/// <summary>The moment of a skill, buff or logic that an effect of the view goes with.</summary>
public enum Cue { FIRST_DO, FINAL_DO, BUFF_RESET, BUFF_ACCUMULATE }
