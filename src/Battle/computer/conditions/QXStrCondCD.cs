namespace Quorvex.Battle;

/// <summary>Passes when some time has gone by since the rule was last used.</summary>
public sealed class QXStrCondCD(QXStrategy strategy, StrategyConditionDef def) : QXStrategyCond(strategy)
{
    private FInt32 m_CD = def.Parameter1;
    private FInt32 m_CDAmount;
    private FInt32 m_RestoreCD => def.Parameter2;

    internal override bool CheckCondition() => m_CDAmount >= m_CD;
    internal override void Reset() => (m_CD, m_CDAmount) = (m_RestoreCD, FInt32.Zero);
    internal override void Advance(int frames) => m_CDAmount += frames * KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
}
