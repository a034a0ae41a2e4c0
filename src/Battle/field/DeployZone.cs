namespace Quorvex.Battle;

/// <summary>The cells closed to the deploys of one seat. Each player has his own, so looking at it changes nothing for others.</summary>
public sealed class DeployZone
{
    private readonly BattleSim _sim;
    private readonly QXBattlePlayerID _seat;

    internal DeployZone(BattleSim sim, QXBattlePlayerID seat)
    {
        _sim = sim;
        _seat = seat;
    }

    public bool IsClosed(int x, int y) => throw new NotImplementedException($"D field {_sim} {_seat}");

    /// <summary>Closes an area of the stage: 0, 1 or 2 by the goals scored.</summary>
    public void AppendDefenceArea(int area) => throw new NotImplementedException("D field");

    /// <summary>Closes all but the cells around one. Radius 0 closes everything.</summary>
    public void UpdateDefenceArea(Byte2 cell, int radius) => throw new NotImplementedException("D field");

    /// <summary>Opens everything.</summary>
    public void DependDefenceArea() => throw new NotImplementedException("D field");

    /// <summary>Whether a point lies outside an area of the stage.</summary>
    public bool CheckPointInDefenceArea(int area, float x, float z) => throw new NotImplementedException("D field");
}
