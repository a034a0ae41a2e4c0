namespace Quorvex.Game;

/// <summary>
/// The root of all that is seen: the room for the current module, and above it what outlives modules, such as the loading
/// screen and the message box.
/// </summary>
public sealed class UIModulePanel : Component
{
    [Slot] private UILoading m_Loading;
    [Slot] private Canvas m_Scaler;
    [Slot] private UiNode m_ModuleRoot;
    [Slot] private Label m_PlayerID;
    [Slot] private float m_UIMinAspectRatio = 0.5625f;

    public UILoading Loading => m_Loading;
    public Canvas Scaler => m_Scaler;

    /// <summary>The current module stands here.</summary>
    public UiNode Root => m_ModuleRoot;

    public Label PlayerID => m_PlayerID;

    /// <summary>Before anything in it is measured: wide windows keep the height of screens, narrow ones their width.</summary>
    protected override void OnCreate() => m_Scaler.PageShape = m_UIMinAspectRatio;

    protected override void OnStart() => m_Loading.InitContent();
}
