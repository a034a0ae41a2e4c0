namespace Quorvex.Game;

/// <summary>One arrow of a volley, which flies beside the point that the volley follows.</summary>
public sealed class KSArrow : Component
{
    private const int Companions = 9;

    private Vector3 m_Offset, m_PrePos;

    /// <summary>Makes the volley of this arrow and others around it.</summary>
    public void Initial(float range)
    {
        m_Offset = Vector3.Zero;
        m_PrePos = Node.Parent!.WorldPosition;
        for (var i = 0; i < Companions; i++)
        {
            var copy = Node.Instantiate(Node.Parent).Get<KSArrow>()!;
            copy.SetOffset(range);
            copy.m_PrePos = m_PrePos;
        }
    }

    public void SetOffset(float range) => m_Offset = new(Rnd.Range(-range, range), 0, Rnd.Range(-range, range));

    protected override void OnFrame()
    {
        var place = Node.Parent!.WorldPosition;
        if (place != m_PrePos) Node.Forward = Vector3.Normalize(place - m_PrePos);
        m_Offset.Y = place.Y;
        Node.LocalPosition = m_Offset;
        m_PrePos = place;
    }
}
