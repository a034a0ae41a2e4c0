namespace Quorvex.Game;

/// <summary>A rectangle of cells on the overlay of the field, with a collider if it has one.</summary>
public class QXBattleGridBlock : Component
{
    private const float ColliderHeight = -.01f;

    [Slot(Optional = true)] private BoxCollider? m_Collider;

    private protected UiNode m_Transform => (UiNode)Node;

    /// <param name="min">The lower left corner.</param>
    /// <param name="max">The upper right corner; it ends there.</param>
    public void SetMinMax(Vector2 min, Vector2 max)
    {
        var size = max - min;
        (m_Transform.Position, m_Transform.Size) = (new(min, 0), size);
        if (m_Collider is null) return;
        (m_Collider.Center, m_Collider.Size) = (new(size / 2, ColliderHeight), new(size, 0));
    }

    public void SetRectangle(Vector2 position, Vector2 size) => SetMinMax(position, position + size);
}
