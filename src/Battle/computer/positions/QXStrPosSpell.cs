namespace Quorvex.Battle;

/// <summary>Where the chosen spell, or unit, scored best.</summary>
public sealed class QXStrPosSpell : QXStrategyPos
{
    internal QXStrPosSpell(QXStrUsageCardDelopy usage) : base(usage) { }

    internal override bool DoChoosePos(int slot) =>
        usage is QXStrUsageDynamicSpell scored && DoGetTargetPos(slot, scored.targetPos);
}
