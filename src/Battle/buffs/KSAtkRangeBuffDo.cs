namespace Quorvex.Battle;

/// <summary>Changes the attack range.</summary>
public sealed class KSAtkRangeBuffDo : KSFInt32BuffDo;
