namespace Quorvex.Battle;

/// <summary>
/// The computer player. It reads the battle and plays through the control of its seat, as a human does; its own dice leave
/// those of the battle alone.
/// </summary>
/// <param name="seats">The controls of all seats.</param>
/// <param name="own">The seat that it plays.</param>
/// <param name="opponent">The seat that its rules mean by the enemy player.</param>
public sealed class QXNPCAI(IReadOnlyList<PlayerControl> seats, int own, int opponent, NpcSettings settings, int seed)
{
    public PlayerControl Control { get; } = seats[own];
    public PlayerControl Opponent { get; } = seats[opponent];
    public NpcSettings Settings { get; } = settings;
    internal BattleSim Sim => Control.Sim;
    internal KSRandom Random { get; } = new(seed);

    /// <summary>After every frame, once the controls have worked.</summary>
    public void Work() => throw new NotImplementedException("I computer");
}
