namespace Quorvex.Game;

/// <summary>A shadow on the ground, smaller the higher its root flies.</summary>
public sealed class KSArrowShadow : Component
{
    private const float Lift = .01f, Vanishing = 5, Least = .3f;

    [Slot] private Node m_Root;

    protected override void OnFrame()
    {
        var height = m_Root.WorldPosition.Y;
        var size = Math.Clamp((Vanishing - height) / Vanishing, Least, 1);
        Node.LocalPosition = new(0, Lift - height, 0);
        Node.LocalScale = new(size, Lift, size);
    }
}
