namespace Quorvex.Game;

/// <summary>Spins its node about its own z axis.</summary>
public sealed class KSRoll : Component
{
    public enum ROLL_TYPE { CLOCKWISE, COUNTERCLOCKWISE }

    [Slot] private ROLL_TYPE e_RollType;
    [Slot] private float m_RollSpeed = 180;

    private float m_Angle;

    protected override void OnStart() => m_Angle = 0;

    protected override void OnFrame()
    {
        var step = (float)Clock.Delta * m_RollSpeed;
        m_Angle += e_RollType == ROLL_TYPE.CLOCKWISE ? -step : step;
        Node.LocalEulerAngles = new(0, 0, m_Angle);
    }
}
