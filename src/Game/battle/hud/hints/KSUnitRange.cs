namespace Quorvex.Game;

/// <summary>Shows on the ground how far a card reaches, and from where on.</summary>
public sealed class KSUnitRange : Component
{
    /// <summary>From here on the finer ring is shown, so that lines look equally thick.</summary>
    private const float Far = 4;

    [Slot] private UiNode m_OuterRange, m_FarRange, m_InnerRange;

    public void SetRange(float max, float min)
    {
        Show(m_OuterRange, max < Far ? max : 0);
        Show(m_FarRange, max < Far ? 0 : max);
        Show(m_InnerRange, min);
    }

    private static void Show(UiNode ring, float radius)
    {
        ring.Active = radius > 0;
        if (radius > 0)
            ring.Size = new(2 * radius);
    }
}
