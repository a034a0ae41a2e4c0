namespace Quorvex.Battle;

/// <summary>Heals by the damage dealt.</summary>
public sealed class KSAtkBloodBuffDo : KSIntBuffDo;
