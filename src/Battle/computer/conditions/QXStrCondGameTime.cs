namespace Quorvex.Battle;

/// <summary>Compares the whole seconds played.</summary>
public sealed class QXStrCondGameTime(QXStrategy strategy, StrategyConditionDef def) : QXStrategyCond(strategy)
{
    internal override bool CheckCondition() => Compare(Sim.AccTime.ToInt(), def.Parameter1, def.Parameter2);
}
