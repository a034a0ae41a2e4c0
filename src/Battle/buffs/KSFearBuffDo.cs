namespace Quorvex.Battle;

/// <summary>Only shows fear.</summary>
public sealed class KSFearBuffDo : KSBuffDo;
