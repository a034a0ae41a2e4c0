namespace Quorvex.Battle;

/// <summary>Does nothing but show that the unit idles.</summary>
public sealed class KSKeepIdleLogic : KSQXBaseLogic;
