namespace Quorvex.Battle;

/// <summary>Wears down units that last only for a time: a share of their health each second, and the rest at the end.</summary>
public sealed class KSExistCheckLogic : KSQXBaseLogic
{
    [Cache] private int m_PerSecDamage;
    private FInt32 m_NowExistTime, m_ExpireTime;

    internal override void Register(KSQuorvexAI unit, KSState state)
    {
        base.Register(unit, state);
        m_ExpireTime = unit.ExistTime;
        Enabled = m_ExpireTime != FInt32.Zero;
        m_PerSecDamage = ((FInt32)unit.HP.m_Maxmal / m_ExpireTime).ToInt();
    }

    internal override void FirstDo()
    {
        base.FirstDo();
        m_NowExistTime = FInt32.Zero;
    }

    internal override void DoLogic()
    {
        m_NowExistTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (m_NowExistTime < m_ExpireTime)
        {
            if (m_NowExistTime <= FInt32.One) return;
            m_NowExistTime -= FInt32.One;
            m_ExpireTime -= FInt32.One;
        }
        m_QXAI.UnderAttack(null, m_PerSecDamage, forced: true);
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(m_NowExistTime), m_NowExistTime);
        v.Value(nameof(m_ExpireTime), m_ExpireTime);
    }
}
