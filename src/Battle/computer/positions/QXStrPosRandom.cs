namespace Quorvex.Battle;

/// <summary>Anywhere allowed.</summary>
public sealed class QXStrPosRandom : QXStrategyPos
{
    internal override bool DoChoosePos(QXBattleData.Card card) => throw new NotImplementedException("I computer");
}
