namespace Quorvex.Battle;

/// <summary>Compares the ready uses of a race card.</summary>
public sealed class QXStrCondRaceSkill : QXStrCondBasicCount
{
    internal override bool CheckCondition() => throw new NotImplementedException("I computer");
}
