namespace Quorvex.Game;

/// <summary>The face that stands for a player of a race.</summary>
public sealed class RacePortrait : Component
{
    /// <summary>One for each race.</summary>
    [Slot] private Node[] m_Faces = [];

    public KSGlobalEnum.RACE_TYPE Race
    {
        set
        {
            for (var race = 0; race < m_Faces.Length; race++)
                m_Faces[race].Active = race == (int)value;
        }
    }
}
