namespace Quorvex.Battle;

/// <summary>A random point around another one.</summary>
public sealed class KSSkillRandPosScope : KSSkillScope
{
    // Pi as a single-precision number has it.
    private const double Pi = 3.1415927410125732;

    private CENTRE m_PosCond => (CENTRE)Def.ScopeCond1.Int;
    private FInt32 m_Radius => Def.ScopeCond2.Fixed;

    internal override bool DoScope()
    {
        var centre = DoPositionCond(m_PosCond);
        var angle = new FInt32(Sim.Data.Random.NextDouble() * Pi * 2).ToFloat();
        var distance = new FInt32(Sim.Data.Random.NextDouble()) * m_Radius;
        var (cos, sin) = (new FInt32(PortableMath.Cos(angle)), new FInt32(PortableMath.Sin(angle)));
        TargetPos = centre + new FVector3(distance * cos, 0, distance * sin);
        TargetList.Clear();
        return true;
    }
}
