using System.Numerics;

namespace Quorvex.Game;

/// <summary>Shows on the ground how far a card reaches, and from where on.</summary>
public sealed class KSUnitRange : Component
{
    [Slot] private Node m_OuterRange;
    [Slot] private Node m_InnerRange;

    public void SetRange(float max, float min)
    {
        Show(m_OuterRange, max);
        Show(m_InnerRange, min);
    }

    private static void Show(Node ring, float radius)
    {
        ring.Active = radius > 0;
        if (radius > 0)
            ring.LocalScale = new Vector3(2 * radius, 2 * radius, 1);
    }
}
