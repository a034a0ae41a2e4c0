namespace Quorvex.Battle;

/// <summary>Changes the attack.</summary>
public sealed class KSAtkBuffDo : KSIntBuffDo;
