namespace Quorvex.Game;

/// <summary>A hand on an object. It may hear of the tap there, which works as always.</summary>
public sealed class UIGesture : TrainingGesture, IDisposable
{
    private const string Template = "Gesture";

    private UIGestureClickHelper[] m_EventHandlers = [];
    private UiNode? touch;
    private bool m_IsClicked;

    /// <summary>Does something more at the tap.</summary>
    public GuideEventHandler? guideHandler { get; set; }

    /// <param name="obj">What it points at. The hand goes with it.</param>
    /// <param name="handleEvent">Whether it listens for the tap.</param>
    public static UIGesture CreateTouch(UiNode obj, bool handleEvent)
    {
        var gesture = ResourceBundle.Load<UIGesture>(Template)!.Instantiate(obj);
        if (handleEvent)
            gesture.AttachEventListener(obj);
        gesture.ShowTouch(obj);
        return gesture;
    }

    /// <summary>Ends also when the object goes away or is switched off.</summary>
    public IEnumerator WaitClickedAndDestroy()
    {
        using (this)
            while (!m_IsClicked && IsActive)
                yield return null;
    }

    public void Dispose()
    {
        foreach (var handler in m_EventHandlers)
            handler.Remove();
        touch?.Destroy();
        Node.Destroy();
    }

    /// <summary>Any control of the object counts, as a chest's own button does. What has none gets something that can be tapped.</summary>
    private void AttachEventListener(UiNode obj)
    {
        List<Node> targets = [.. obj.GetAllBelow<Control>(inactive: true).Select(static control => control.Node)];
        if (targets.Count == 0)
        {
            touch = new UiNode { Name = "Touch" };
            touch.Place("fill", default);
            touch.Add<TouchArea>();
            touch.SetParent(obj);
            targets.Add(touch);
        }
        m_EventHandlers = [.. targets.Select(target => UIGestureClickHelper.Create(target, OnClick))];
    }

    private void OnClick()
    {
        guideHandler?.HandleEvent();
        m_IsClicked = true;
    }
}
