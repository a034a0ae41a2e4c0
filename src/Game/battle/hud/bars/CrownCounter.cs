namespace Quorvex.Game;

/// <summary>The crowns of a side beside its name.</summary>
public sealed class CrownCounter : Component
{
    [Slot] private Image[] m_Crowns = [];

    /// <summary>Plays when a crown is new.</summary>
    [Slot(Optional = true)] private ClipPlayer? m_Gain;

    private int count;

    public int Count
    {
        get => count;
        set
        {
            if (value > count)
                m_Gain?.Play();
            count = value;
            for (var i = 0; i < m_Crowns.Length; i++)
                m_Crowns[i].Enabled = i < value;
        }
    }

    /// <summary>Where the next crown will stand.</summary>
    internal UiNode Next => m_Crowns[Math.Min(count, m_Crowns.Length - 1)].Rectangle;

    protected override void OnCreate() => Count = 0;
}
