namespace Quorvex.Battle;

/// <summary>Changes the attack interval.</summary>
public sealed class KSAtkSpeedBuffDo : KSFInt32BuffDo;
