namespace Quorvex.Game;

/// <summary>
/// An effect on the whole image of the camera beside it. One that this machine cannot show switches itself off, and the
/// image is shown as it is.
/// </summary>
public abstract class KSPostProcess : Component
{
    private const int FullShaderLevel = 50;

    /// <summary>The name of its shader.</summary>
    [Slot] private protected string m_Shader = "";

    private protected Material? m_Material;
    private protected Camera? m_Camera;

    public bool m_IsSupportHDRTextures { get; private set; } = true;
    public bool m_IsSupportDX11 { get; private set; }
    public bool m_IsSupported { get; private protected set; } = true;

    /// <summary>Whether it can be shown now.</summary>
    public virtual bool CheckResources()
    {
        Log.Warning($"CheckResources() for {this} should be overwritten.");
        return m_IsSupported;
    }

    public override string ToString() => GetType().Name;

    /// <summary>Made at first use.</summary>
    private protected Material Mat => m_Material ??= new(m_Shader);

    protected override void OnPrepare() => m_Camera = Node.Get<Camera>();

    protected override void OnActivated() => m_IsSupported = true;

    protected override void OnStart()
    {
        if (!ImageEffects.IsSupported)
        {
            Enabled = false;
            return;
        }
        if (!ImageEffects.HasShader(m_Shader)) Enabled = false;
        CheckResources();
    }

    protected override void OnDeactivated() => m_Material = null;

    private protected bool CheckSupport(bool needDepth = false)
    {
        m_IsSupported = true;
        m_IsSupportHDRTextures = ImageEffects.HasHalfFloatImages;
        m_IsSupportDX11 = ImageEffects.ShaderLevel >= FullShaderLevel && ImageEffects.HasComputeShaders;
        if (ImageEffects.IsSupported && (!needDepth || ImageEffects.HasDepthImages)) return true;
        Enabled = m_IsSupported = false;
        return false;
    }

    private protected Material? CheckShaderAndCreateMaterial(string shader, Material? material)
    {
        if (shader.Length == 0)
        {
            Log.Error($"Missing shader in {this}");
            Enabled = false;
            return null;
        }
        if (ImageEffects.HasShader(shader)) return material?.Shader == shader ? material : new(shader);
        Enabled = m_IsSupported = false;
        Log.Error($"The shader {shader} on effect {this} is not supported on this platform!");
        return null;
    }

    private protected void ReportAutoDisable() =>
        Log.Warning($"The image effect {this} has been disabled as it's not supported on the current platform.");

    /// <summary>What all do whose material is made by their own check.</summary>
    private protected bool CheckMaterial()
    {
        CheckSupport();
        m_Material = CheckShaderAndCreateMaterial(m_Shader, m_Material);
        if (!m_IsSupported) ReportAutoDisable();
        return m_IsSupported && m_Material is not null;
    }
}
