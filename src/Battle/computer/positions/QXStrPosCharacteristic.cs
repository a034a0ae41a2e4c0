namespace Quorvex.Battle;

/// <summary>Where the chosen unit scored best.</summary>
public sealed class QXStrPosCharacteristic : QXStrategyPos
{
    internal QXStrPosCharacteristic(QXStrUsageCardDelopy usage) : base(usage) { }

    internal override bool DoChoosePos(int slot) =>
        usage is QXStrUsageDynamicUnit scored && DoGetTargetPos(slot, scored.targetPos);
}
