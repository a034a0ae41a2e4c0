namespace Quorvex.Game;

/// <summary>Colours a unit with materials, which may fade in and out.</summary>
public sealed class KSTeamMaterial : TeamLook
{
    private const string Tint = "_TintColor";
    private const float FadesASecond = 2;

    [Slot] private Material[] m_TeamBlueMat = [], m_TeamRedMat = [], m_TeamBluePhantomMat = [], m_TeamRedPhantomMat = [];
    [Slot] private bool m_NeedFad;
    [Slot] private float m_Duration = 1;

    private bool m_IsFadIn;
    private Color m_OriginColor, m_FadColor;
    private float m_Alpha, mCurrentTime;

    public override void Wear()
    {
        var materials = Choose(m_TeamBlueMat, m_TeamRedMat, m_TeamBluePhantomMat, m_TeamRedPhantomMat);
        if (materials.Length > 0) m_Renderer.SharedMaterials = materials;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (!m_NeedFad || m_Renderer.Materials is not [var first, ..]) return;
        m_OriginColor = first.GetColor(Tint);
        FadIn();
    }

    protected override void OnFrame()
    {
        if (!m_NeedFad) return;
        mCurrentTime += (float)Clock.Delta;
        if (mCurrentTime >= m_Duration)
        {
            FadOut();
            m_Duration = float.PositiveInfinity; // once
        }
        var step = FadesASecond * (float)Clock.Delta;
        if (m_IsFadIn && m_Alpha < 1) Show(MathF.Min(m_Alpha + step, 1));
        else if (!m_IsFadIn && m_Alpha > 0) Show(MathF.Max(m_Alpha - step, 0));
    }

    private void FadIn()
    {
        (m_IsFadIn, mCurrentTime, m_FadColor) = (true, 0, m_OriginColor);
        Show(0);
        Log.Write("Fadin start");
    }

    private void FadOut()
    {
        (m_IsFadIn, m_FadColor) = (false, m_OriginColor);
        Show(m_OriginColor.A);
        Log.Write("Fadout start");
    }

    private void Show(float alpha)
    {
        m_Alpha = alpha;
        m_FadColor = m_FadColor with { A = alpha };
        foreach (var material in m_Renderer.Materials)
            material.SetColor(Tint, m_FadColor);
    }
}
