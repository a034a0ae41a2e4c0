namespace Quorvex.Battle;

/// <summary>Keeps damage or debuffs off.</summary>
public sealed class KSImmunityBuffDo : KSBuffDo
{
    public enum IMMUNITY_TYPE { ALL_DAMAGE, ALL_DEBUFF, ALL_DAMAGE_AND_DEBUFF, CUSTOM_DEBUFF }

    public IMMUNITY_TYPE type => (IMMUNITY_TYPE)Def.BuffCond1.Int;
    private int m_CustomDebuff => Def.BuffCond2.Int;

    /// <summary>It counts the hits that it takes.</summary>
    internal override bool BuffDoProcessUnderAttack => type is IMMUNITY_TYPE.ALL_DAMAGE or IMMUNITY_TYPE.ALL_DAMAGE_AND_DEBUFF;

    /// <summary>Whether it keeps that buff off.</summary>
    public bool IsImmunityDebuff(BuffDef buff) => (uint)buff.BuffType > (uint)KSQXBuff.BUFF_TYPE.NON_REMOVABLE_DEBUFF && type switch
    {
        IMMUNITY_TYPE.ALL_DEBUFF or IMMUNITY_TYPE.ALL_DAMAGE_AND_DEBUFF => true,
        IMMUNITY_TYPE.CUSTOM_DEBUFF => buff.ID == m_CustomDebuff,
        _ => false,
    };

    internal override void BuffDo()
    {
        var buffs = Owner.Buffs.buffList;
        for (var i = 0; i < buffs.Count; i++)
            if (buffs[i] is { Dissolve: false } buff && IsImmunityDebuff(buff.Def))
                Owner.Buffs.RemoveBuff(buff.Def.ID);
    }

    internal override int BuffExe(int source, ref FInt32 percent, ref FInt32 delta)
    {
        if (!BuffDoProcessUnderAttack) return source;
        if (source > 0) buffContainer.AIUnderAttack(handled: true);
        return 0;
    }
}
