namespace Quorvex.Battle;

/// <summary>Takes damage in the unit's place.</summary>
public sealed class KSShieldBuffDo : KSIntBuffDo
{
    public int maxShieldPoint { get; private set; }
    public int curShieldPoint { get; private set; }

    /// <summary>It counts the hits that it takes.</summary>
    internal override bool BuffDoProcessUnderAttack => true;

    internal override void Initial(KSQXBuff buff)
    {
        base.Initial(buff);
        maxShieldPoint = HealthValue;
    }

    internal override void BuffDo() => Fill(maxShieldPoint);
    internal override void Reset() => Fill(maxShieldPoint);

    internal override void FinalDo()
    {
        if (!Owner.IsDeadOrWillDestroy) Sim.View.ShieldChanged(Owner, beat: false);
    }

    internal override void Accumulate(KSBuffDo other)
    {
        if (other is KSShieldBuffDo more) Fill(Math.Min(curShieldPoint + more.maxShieldPoint, Owner.HP.m_Maxmal));
    }

    internal override int BuffExe(int source, ref FInt32 percent, ref FInt32 delta)
    {
        if (curShieldPoint < 1) return source;
        if (source > 0) buffContainer.AIUnderAttack(handled: true);
        var rest = source - curShieldPoint;
        curShieldPoint = Math.Max(-rest, 0);
        if (rest < 0) return 0;
        buffContainer.KillBuff();
        return rest;
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(maxShieldPoint), maxShieldPoint);
        v.Value(nameof(curShieldPoint), curShieldPoint);
    }

    private void Fill(int points)
    {
        if (Owner.IsDeadOrWillDestroy) return;
        curShieldPoint = points;
        Sim.View.ShieldChanged(Owner, beat: false);
    }
}
