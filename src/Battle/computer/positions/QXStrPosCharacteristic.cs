namespace Quorvex.Battle;

/// <summary>By the point that scored best for a unit.</summary>
public sealed class QXStrPosCharacteristic : QXStrategyPos
{
    internal override bool DoChoosePos(QXBattleData.Card card) => throw new NotImplementedException("I computer");
}
