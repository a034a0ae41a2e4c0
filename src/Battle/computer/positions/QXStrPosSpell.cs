namespace Quorvex.Battle;

/// <summary>At the point that scored best for a spell.</summary>
public sealed class QXStrPosSpell : QXStrategyPos
{
    internal override bool DoChoosePos(QXBattleData.Card card) => throw new NotImplementedException("I computer");
}
