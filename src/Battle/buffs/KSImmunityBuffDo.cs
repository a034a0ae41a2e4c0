namespace Quorvex.Battle;

/// <summary>Keeps damage or debuffs off.</summary>
public sealed class KSImmunityBuffDo : KSBuffDo
{
    public enum IMMUNITY_TYPE { ALL_DAMAGE, ALL_DEBUFF, ALL_DAMAGE_AND_DEBUFF, CUSTOM_DEBUFF }

    /// <summary>Whether it keeps that buff off.</summary>
    public bool IsImmunityDebuff(BuffDef buff) => throw new NotImplementedException("H effects, buffs");
}
