namespace Quorvex.Battle;

/// <summary>Changes the speed.</summary>
public sealed class KSMoveSpeedBuffDo : KSFInt32BuffDo;
