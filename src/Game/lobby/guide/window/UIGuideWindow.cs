namespace Quorvex.Game;

/// <summary>Covers the lobby during a lesson. Only what it lifts above itself can be seen clearly, and touched.</summary>
[Window("GUIDE_WINDOW")]
public sealed class UIGuideWindow : UIGenericWindow, IPointerDown, IPointerClick
{
    private const double TintTime = 0.4;

    /// <summary>What is lifted follows its place, and that its row.</summary>
    private const int FramesToSettle = 3;

    /// <summary>Holds the tip and all that is lifted. It can stand above every other window.</summary>
    [Slot] private UiNode m_TipGroup;
    [Slot] private Image m_TipBackground;

    /// <summary>The same above a window that the lesson has opened. Touches go through: the player may close it.</summary>
    [Slot] private Image m_TopBackground;
    [Slot] private UIGuideTip m_Tip;

    /// <summary>Shines around what is lifted.</summary>
    [Slot] private UiNode m_SpotPrefab;

    private readonly List<Lifted> lifted = [];
    private TaskHandle? m_TweenTip;
    private UiNode? tipTo;
    private Vector2 size;
    private int unsettled;
    private bool m_IsPointerDown;

    [Only] public static UIGuideWindow? Instance { get; private set; }

    /// <summary>None while it does not cover the lobby: what it lifted then could not be seen.</summary>
    public static UIGuideWindow? Shown => Instance is { isShown: true } window ? window : null;

    public override void OnAssignForeground()
    {
        MakeTop(false);
        UIWindowManager.maskEnabled = false;
        m_Tip.Node.Active = false;
        SetTint(0);
        base.OnAssignForeground();
    }

    public override void OnEnterBackground()
    {
        RestoreAll();
        MakeTop(false);
        UIWindowManager.maskEnabled = true;
        base.OnEnterBackground();
    }

    public void OnPointerDown(PointerEvent pointer) => m_IsPointerDown = true;

    /// <summary>A player who wants to fight need not learn now: the guide comes again at the next visit.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (UITownPage.Instance is not { } town || UILobby.Instance?.CurrentPage != town.Node || !town.IsBattleAt(pointer.Position) || m_Tip.IsAt(pointer.Position))
            return;
        UIGuideMachine.Instance?.Stop();
        town.StartBattle();
    }

    /// <summary>Waits until the player has tapped an object, which works as always.</summary>
    /// <param name="target">The object.</param>
    /// <param name="stringID">What is said about it; 0 for nothing.</param>
    /// <param name="handler">Does something more at the tap.</param>
    public IEnumerator ClickObject(UiNode target, int stringID, GuideEventHandler? handler = null)
    {
        using var lift = Lift(target);
        using var gesture = UIGesture.CreateTouch(target, handleEvent: true);
        gesture.guideHandler = handler;
        if (stringID != 0)
            ShowTip(target, stringID);
        yield return gesture.WaitClickedAndDestroy();
    }

    /// <summary>Shows an object that cannot be used meanwhile, until the next tap.</summary>
    public IEnumerator TipObjectUntilClicked(UiNode target, int stringID)
    {
        using var lift = Lift(target);
        // Switched off whole: a control that only takes no input would keep the tap for itself.
        var controls = target.GetAllBelow<Control>().FindAll(static control => control.Enabled);
        controls.ForEach(static control => control.Enabled = false);
        using var end = new AtEnd(() => controls.ForEach(static control => control.Enabled = true));
        if (stringID != 0)
            ShowTip(target, stringID, goesOn: true);
        yield return WaitForTap();
    }

    /// <summary>Says something in the middle of the screen, until the next tap.</summary>
    public IEnumerator TipUntilClicked(int stringID)
    {
        m_Tip.Show(Screen, stands: false, stringID, goesOn: true);
        UpdateTipBackground();
        using var end = new AtEnd(HideTip);
        yield return WaitForTap();
    }

    /// <summary>Lifts an object to be looked at.</summary>
    public Lifted TipObject(UiNode target)
    {
        var lift = Lift(target);
        m_TipGroup.Get<Group>()?.Blocks = false;
        return lift;
    }

    /// <summary>Puts what is lifted above all other windows, or back.</summary>
    public void MakeTop(bool top)
    {
        if (top && QXModuleManager.current is { } module) m_TipGroup.SetParent(module.Node);
        else m_TipGroup.SetParent(Node);
        m_TopBackground.Node.Active = top && UIWindowManager.TopWindow != this;
    }

    /// <summary>Speaks where the screen beside the object is free.</summary>
    public void ShowTip(UiNode tipTo, int stringID, bool goesOn = false)
    {
        var (room, stands) = RoomBeside(tipTo);
        m_Tip.Show(room, stands, stringID, goesOn);
        (this.tipTo, size) = (tipTo, Canvas.Window);
        UpdateTipBackground();
    }

    public void HideTip()
    {
        m_Tip.Hide();
        UpdateTipBackground();
    }

    /// <summary>An object in front of the dark, and the light around it.</summary>
    public sealed record Lifted(UIGuideWindow Window, TransformRestorable Object, UiNode Spot) : IDisposable
    {
        /// <summary>Puts it back, and ends what was said about it.</summary>
        public void Dispose()
        {
            Object.RestoreAndDestroy();
            Spot.Destroy();
            Window.lifted.Remove(this);
            Window.m_TipGroup.Get<Group>()?.Blocks = true;
            Window.HideTip();
        }
    }

    /// <summary>What is lifted stays in sight when the window changes its size, and light and words with it.</summary>
    protected override void OnFrame()
    {
        if (size != Canvas.Window)
            (size, unsettled) = (Canvas.Window, FramesToSettle);
        if (unsettled == 0)
            return;
        unsettled--;
        foreach (var lift in lifted)
        {
            lift.Object.BringIntoView();
            Surround(lift.Spot, (UiNode)lift.Object.Node);
        }
        if (m_Tip.IsShown && tipTo is { IsDestroyed: false })
        {
            var (room, stands) = RoomBeside(tipTo);
            m_Tip.Place(room, stands);
        }
    }

    private (Rect Room, bool Stands) RoomBeside(UiNode target)
    {
        var (screen, box) = (Screen, target.WorldRect);
        var (below, above) = (box.Y - screen.Y, screen.Top - box.Top);
        var stands = below > above || below > m_Tip.Height;
        return (stands ? screen with { Height = below } : screen with { Y = box.Top, Height = Math.Min(above, m_Tip.Height) }, stands);
    }

    private static void Surround(UiNode spot, UiNode target)
    {
        var box = target.WorldRect;
        spot.WorldPosition = new(box.Center, 0);
        spot.Size = box.Size / Canvas.PageScale;
    }

    private Rect Screen => ((UiNode)Node).WorldRect;

    private Lifted Lift(UiNode target)
    {
        var spot = (UiNode)m_SpotPrefab.Instantiate(m_TipGroup);
        Surround(spot, target);
        var lift = new Lifted(this, TransformRestorable.Lift<TransformRestorable>(target, m_TipGroup), spot);
        m_Tip.Node.Index = m_TopBackground.Node.Index + 1; // the hand may point across it
        lifted.Add(lift);
        UpdateTipBackground();
        return lift;
    }

    private void RestoreAll()
    {
        foreach (var lift in lifted.ToArray())
            lift.Dispose();
        m_TweenTip?.Stop();
        SetTint(0);
    }

    private IEnumerator WaitForTap()
    {
        m_IsPointerDown = false;
        using var end = new AtEnd(UIGestureClickHelper.Create(m_TipGroup, () => m_IsPointerDown = true).Remove);
        while (!m_IsPointerDown)
            yield return null;
    }

    /// <summary>Dark while something is lifted or said.</summary>
    private void UpdateTipBackground()
    {
        m_TweenTip?.Stop();
        if (Node.IsActive)
            m_TweenTip = StartTask(QXAnimator.TweenNumberUnscaled(
                m_TipBackground.Color.A, lifted.Count > 0 || m_Tip.IsShown ? 1 : 0, TintTime, Ease.OutCircular, SetTint));
    }

    private void SetTint(float alpha) => m_TipBackground.Color = m_TopBackground.Color = Color.White with { A = alpha };
}
