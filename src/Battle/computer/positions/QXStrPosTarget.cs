namespace Quorvex.Battle;

/// <summary>By a unit on the field.</summary>
public sealed class QXStrPosTarget : QXStrategyPos
{
    internal override bool DoChoosePos(QXBattleData.Card card) => throw new NotImplementedException("I computer");
}
