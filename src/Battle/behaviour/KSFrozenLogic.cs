namespace Quorvex.Battle;

/// <summary>Does nothing but show that the unit is frozen.</summary>
public sealed class KSFrozenLogic : KSQXBaseLogic;
