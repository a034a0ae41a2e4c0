namespace Quorvex.Game;

/// <summary>Draws a ribbon behind its moving node.</summary>
public sealed class KSMeshTrail : Component
{
    private const string Tint = "_TintColor";
    private const float LongestStep = .066f, ShortestTrail = .01f;
    private static readonly Color Hidden = new(1, 1, 1, 0);

    [Slot] private float m_Height = 2, m_Time = 2;
    [Slot] private bool m_AlwaysUp;
    [Slot] private float m_MinDistance = .1f, m_TimeTransitionSpeed = 1, m_DesiredTime = 2;
    [Slot] private Color m_StartColor = Color.White, m_EndColor = Hidden;
    [Slot] private float m_TimeStep = .033f;
    [Slot] private bool m_IsGatherDeltaTimeAutomatically = true;
    [Slot] private float m_AnimationIncrement = .003f;

    private readonly List<TrailElement> m_ElementList = [];
    private readonly Mesh m_Mesh = new();
    private MeshRenderer m_MeshRenderer = null!;
    private Color m_InitColor;
    private Vector3 lastPosition;
    private Quaternion lastRotation;
    private float m_TempTime;

    /// <summary>A place that the node was at, newest first in the list.</summary>
    private readonly record struct TrailElement(Vector3 m_Point, Vector3 m_UpDir, double m_Time);

    /// <summary>Lets the trail grow or shrink to a length, in seconds of the way, within a time.</summary>
    public void StartTrail(float timeToTweenTo, float fadeInTime)
    {
        m_DesiredTime = timeToTweenTo;
        if (m_Time != timeToTweenTo) m_TimeTransitionSpeed = MathF.Abs(timeToTweenTo - m_Time) / MathF.Max(ShortestTrail, fadeInTime);
        if (m_Time <= 0) m_Time = ShortestTrail;
    }

    public void SetTime(float trailTime, float timeToTweenTo, float tweenSpeed)
    {
        (m_Time, m_DesiredTime, m_TimeTransitionSpeed) = (trailTime, timeToTweenTo, tweenSpeed);
        if (trailTime <= 0) ClearTrail();
    }

    public void FadeOut(float fadeTime)
    {
        m_DesiredTime = 0;
        if (m_Time > 0) m_TimeTransitionSpeed = m_Time / MathF.Max(ShortestTrail, fadeTime);
    }

    public void SetTrailColor(Color color) => m_MeshRenderer.Materials[0].SetColor(Tint, color);
    public void SetInitColor() => SetTrailColor(m_InitColor);
    public void SetHideColor() => SetTrailColor(Hidden);

    /// <summary>The next piece of the ribbon begins there.</summary>
    public void SetStartPosition(Vector3 position) => lastPosition = position;

    public void ClearTrail()
    {
        (m_TimeTransitionSpeed, m_Time) = (0, 0);
        ClearMesh();
    }

    public void ClearMesh()
    {
        m_Mesh.Clear();
        m_ElementList.Clear();
    }

    protected override void OnCreate()
    {
        Node.Get<MeshFilter>()!.Mesh = m_Mesh;
        m_MeshRenderer = Node.Get<MeshRenderer>()!;
        m_InitColor = m_MeshRenderer.Materials[0].GetColor(Tint);
        SetTrailColor(m_EndColor);
    }

    protected override void OnActivated() => (lastPosition, lastRotation) = (Node.WorldPosition, Node.WorldRotation);

    protected override void OnLateFrame()
    {
        if (m_IsGatherDeltaTimeAutomatically) m_TimeStep = Math.Clamp((float)Clock.Delta, 0, LongestStep);
        if (m_TimeStep <= 0) return;
        var (position, rotation) = (Node.WorldPosition, Node.WorldRotation);
        // Between two frames it moved on a curve: several samples keep the ribbon round.
        while (m_TempTime < m_TimeStep && m_Time > 0)
        {
            m_TempTime += m_AnimationIncrement;
            var share = m_TempTime / m_TimeStep;
            Sample(Vector3.Lerp(lastPosition, position, share), Quaternion.Slerp(lastRotation, rotation, share), Clock.Now - m_TimeStep + m_TempTime);
        }
        m_TempTime = MathF.Max(0, m_TempTime - m_TimeStep);
        (lastPosition, lastRotation) = (position, rotation);
        Rebuild(Clock.Now);
    }

    private void Sample(Vector3 point, Quaternion rotation, double time)
    {
        if (m_ElementList.Count > 0 && Vector3.DistanceSquared(m_ElementList[0].m_Point, point) <= m_MinDistance * m_MinDistance) return;
        m_ElementList.Insert(0, new(point, m_AlwaysUp ? Vector3.UnitY : Vector3.Transform(Vector3.UnitY, rotation), time));
    }

    private void Rebuild(double now)
    {
        m_Mesh.Clear();
        while (m_ElementList.Count > 0 && now > m_ElementList[^1].m_Time + m_Time)
            m_ElementList.RemoveAt(m_ElementList.Count - 1);
        if (m_ElementList.Count >= 2) FillMesh(now);
        var change = m_TimeTransitionSpeed * m_TimeStep;
        m_Time += Math.Clamp(m_DesiredTime - m_Time, -change, change);
    }

    private void FillMesh(double now)
    {
        var count = m_ElementList.Count;
        var (points, coordinates, colours) = (new Vector3[count * 2], new Vector2[count * 2], new Color[count * 2]);
        var triangles = new int[(count - 1) * 6];
        var toNode = Node.FromWorld;
        for (var i = 0; i < count; i++)
        {
            var element = m_ElementList[i];
            var u = i == 0 ? 0 : Math.Clamp((float)((now - element.m_Time) / m_Time), 0, 1);
            var n = i * 2;
            points[n] = Vector3.Transform(element.m_Point, toNode);
            points[n + 1] = Vector3.Transform(element.m_Point + element.m_UpDir * m_Height, toNode);
            (coordinates[n], coordinates[n + 1]) = (new(u, 0), new(u, 1));
            colours[n] = colours[n + 1] = Color.Lerp(m_StartColor, m_EndColor, u);
            if (i < count - 1) new[] { n, n + 1, n + 2, n + 2, n + 1, n + 3 }.CopyTo(triangles, i * 6);
        }
        (m_Mesh.Vertices, m_Mesh.TextureCoordinates, m_Mesh.Colors) = (points, coordinates, colours);
        m_Mesh.SetTriangles(triangles);
    }
}
