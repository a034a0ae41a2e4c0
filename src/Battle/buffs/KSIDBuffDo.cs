namespace Quorvex.Battle;

/// <summary>Only marks the unit.</summary>
public sealed class KSIDBuffDo : KSBuffDo;
