namespace Quorvex.Game;

/// <summary>
/// Keeps the open windows in a stack, decides which of them are seen, and blurs the page under the topmost overlay.
/// It stands in the module's template, so that no window outlives its module.
/// </summary>
public sealed class UIWindowManager : Component
{
    private const string Folder = "window/";

    /// <summary>Most windows are there sooner, and a box that flashes up would only disturb.</summary>
    private const float LoadingBoxDelay = 0.4f;

    /// <summary>Seconds without a touch after which a window has closed by itself, and in which a tap may still be meant for it.</summary>
    private const double Untouched = 1, Reaction = 0.3;

    [Slot] private UiNode m_WindowRoot;
    [Slot] private BlurBehind m_BGMask;

    private readonly LinkedList<UIGenericWindow> m_WindowsList = new(), m_TopList = new();
    private WindowMask mask = null!;
    private WindowKeys keys = null!;

    [Only] public static UIWindowManager? Instance { get; private set; }

    public static UIGenericWindow? TopWindow => Instance?.m_WindowsList.Last?.Value;

    /// <summary>Without those that always stay on top.</summary>
    public static int Count => Instance?.m_WindowsList.Count ?? 0;

    /// <summary>Off leaves the page under the windows as it is.</summary>
    public static bool maskEnabled
    {
        get => Instance is { mask.Enabled: true };
        set
        {
            if (Instance is not { } manager)
                return;
            manager.mask.Enabled = value;
            manager.ApplyMask();
        }
    }

    public Signal onWindowShown { get; } = new();
    public Signal onWindowClose { get; } = new();

    /// <summary>Puts a window on top of the others; one that is open already moves there.</summary>
    public static void PushWindow(UIGenericWindow window, IGenericWindowHandler? handler) => Instance?.Push(window, handler);

    public static void PopWindow(UIGenericWindow window) => Instance?.Pop(window);

    public static void PopAllWindows() => Instance?.PopAll();

    /// <summary>For a moment taps where its buttons were go nowhere: they were meant for these, not for what is there now.</summary>
    /// <param name="gone">A window, or a row whose place another one takes.</param>
    /// <param name="seconds">Until it has gone.</param>
    public static void CatchLateTaps(Node gone, double seconds = 0) =>
        Instance?.StartTask(Instance.DoCatchLateTaps(gone, seconds + Reaction));

    /// <summary>The only window of a class, if it has been loaded; see <see cref="WindowAttribute"/>.</summary>
    public static T? FindWindow<T>() where T : UIGenericWindow => FindWindow<T>(WindowAttribute.TemplateOf<T>());

    public static T? LoadWindow<T>() where T : UIGenericWindow => LoadWindow<T>(WindowAttribute.TemplateOf<T>());

    /// <summary>A window that has been loaded before.</summary>
    public static T? FindWindow<T>(string assetName) where T : UIGenericWindow => Instance?.m_WindowRoot.Child(assetName)?.Get<T>();

    /// <summary>A window by the name of its template, closed. Null when there is no such template.</summary>
    public static T? LoadWindow<T>(string assetName) where T : UIGenericWindow
    {
        var window = FindWindow<T>(assetName) ?? Instance?.Make(assetName, ResourceBundle.Load<T>(Folder + assetName));
        window?.Node.Active = false;
        return window;
    }

    /// <summary>The same as a wait, which ends without a window when there is no such template.</summary>
    public static UIWindowAsyncOperation<T> LoadWindowAsync<T>(string assetName) where T : UIGenericWindow
    {
        var operation = new UIWindowAsyncOperation<T>();
        if (FindWindow<T>(assetName) is { } known)
            operation.Finish(known);
        else if (Instance is not { } manager)
            operation.Finish(null);
        else
            manager.StartTask(manager.Load(assetName, operation));
        return operation;
    }

    protected override void OnCreate() => (mask, keys) = (new(this, m_BGMask), new(() => Node.Parent));

    protected override void OnFrame() => keys.Handle(m_WindowsList.Last?.Value);

    private void Push(UIGenericWindow window, IGenericWindowHandler? handler)
    {
        if (window.style is WindowStyles.Overlay or WindowStyles.FullScreen or WindowStyles.Master && m_WindowsList.Last?.Value is { } top &&
            top.style != WindowStyles.Master && (window.style == WindowStyles.FullScreen || top.style != WindowStyles.FullScreen))
            top.OnEnterBackground();

        var node = window.WindowNode;
        node.List?.Remove(node);
        window.Handler = handler;
        if (window.Node.Parent != m_WindowRoot)
            window.Node.SetParent(m_WindowRoot, keepWorld: true);

        if (window.style == WindowStyles.AlwaysTop)
        {
            window.Node.Index = m_WindowRoot.Children.Count - 1;
            m_TopList.AddLast(node);
        }
        else
        {
            if (m_WindowsList.Last is { } below)
                window.Node.PlaceAfter(below.Value.Node);
            else if (m_TopList.First is { } above)
                window.Node.PlaceBefore(above.Value.Node);
            else
                window.Node.Index = m_WindowRoot.Children.Count - 1;
            m_WindowsList.AddLast(node);
            ApplyMask();
        }
        handler?.OnEnterBackground();
        onWindowShown.Raise();
    }

    private void Pop(UIGenericWindow window)
    {
        var node = window.WindowNode;
        if (window.style == WindowStyles.AlwaysTop)
        {
            if (node.List != m_TopList)
                return;
            m_TopList.Remove(node);
            onWindowClose.Raise();
            return;
        }

        var wasTop = m_WindowsList.Last == node;
        if (node.List == m_WindowsList)
        {
            m_WindowsList.Remove(node);
            if (window.isShown && Clock.Real - Engine.Current!.TouchedAt > Untouched)
                CatchLateTaps(window.Node);
            var handler = window.Handler;
            window.Handler = null;
            if (wasTop)
                handler?.OnAssignForeground();
            onWindowClose.Raise();
        }
        if (wasTop && m_WindowsList.Last?.Value is { isShown: false } top)
            top.OnAssignForeground();
        ApplyMask();
    }

    private void PopAll()
    {
        if (m_WindowsList.Count == 0)
            return;
        while (m_WindowsList.Last is { } last)
        {
            m_WindowsList.RemoveLast();
            last.Value.Handler = null;
            last.Value.OnEnterBackground();
        }
        onWindowClose.Raise();
        ApplyMask();
    }

    private void ApplyMask()
    {
        var node = m_WindowsList.Last;
        while (node is not null && node.Value.style != WindowStyles.Overlay)
            node = node.Previous;
        var page = node?.Previous;
        while (page is not null && page.Value.style is WindowStyles.Overlay or WindowStyles.SubMenu)
            page = page.Previous;
        mask.Apply(node?.Value, page?.Value);
    }

    private IEnumerator DoCatchLateTaps(Node gone, double seconds)
    {
        var places = new UiNode { Name = "LateTaps" };
        places.SetParent(m_WindowRoot);
        foreach (var button in gone.GetAllBelow<Button>())
        {
            var box = ((UiNode)button.Node).WorldRect;
            var place = new UiNode();
            place.SetParent(places);
            (place.WorldPosition, place.Size) = (new(box.Center, 0), box.Size / Canvas.PageScale);
            place.Add<TouchArea>();
        }
        using var end = new AtEnd(places.Destroy);
        yield return new KSWaitForSecondsRealtime(seconds);
    }

    private IEnumerator Load<T>(string assetName, UIWindowAsyncOperation<T> operation) where T : UIGenericWindow
    {
        // A question that is open keeps the box.
        var message = UIMessage.Instance is { isShown: false } free ? free : null;
        var box = message?.ShowDelayed(QXLocalization.Get(KSGlobalString.LOADING), LoadingBoxDelay);
        try
        {
            var request = ResourceBundle.LoadAsync<T>(Folder + assetName);
            yield return request;
            // A second tap may have asked for the same window.
            if (FindWindow<T>(assetName) is not { } window && (window = Make(assetName, request.asset as T)) is not null)
                window.Node.Active = false;
            operation.Finish(window);
        }
        finally
        {
            // Also when the module goes away meanwhile: its windows do, the box does not.
            if (box is { } shown)
                message.Live()?.Hide(shown);
            if (operation.keepWaiting)
                operation.Finish(null);
        }
    }

    private T? Make<T>(string assetName, T? template) where T : UIGenericWindow
    {
        if (template is null)
        {
            Log.Error($"there is no window {assetName}");
            return null;
        }
        var window = template.Instantiate(m_WindowRoot);
        window.Node.Name = assetName;
        return window;
    }
}
