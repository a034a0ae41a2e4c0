using System.Collections.Concurrent;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>
/// Runs the frames of a scene, with a window or without. One engine runs at a time; disposing it destroys all objects, so
/// that what the program keeps in statics is clear for the next.
/// </summary>
public sealed partial class Engine : IDisposable
{
    private static readonly ConcurrentQueue<Action> Posted = new();

    private readonly HookList frames = new(Hook.Frame), animations = new(Hook.Animate), lateFrames = new(Hook.LateFrame);
    private readonly List<Component> starting = [], leaving = [];
    private readonly List<Scene> unloading = [];
    private readonly Pointer pointer = new();
    private readonly IDisplay? display;
    private readonly ManualTime? time;
    private readonly bool hasProfile;
    private bool hasFocus = true, isPaused, wasDown;

    private Engine(EngineOptions options, IDisplay? display)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        this.display = display;
        var source = options.Clock ?? (display is null ? new ManualTime() : new Clock.SystemTime());
        time = source as ManualTime;
        Clock.Start(source);
        Clock.Calendar = options.Calendar;
        hasProfile = options.Platform is not null;
        Current = this;
        if (display is null)
            Canvas.Resize(options.Size.Width, options.Size.Height);
        Scene.Create("PERMANENT");
    }

    public static Engine? Current { get; private set; }

    /// <summary>What the user does; <see cref="IDisplay"/> or a test fills it.</summary>
    public RawInput Input { get; } = new();

    /// <summary>When the user last pressed, let go, typed or turned something, by <see cref="Clock.Real"/>. Moving the pointer is no touch.</summary>
    public double TouchedAt { get; private set; }

    public bool IsQuitting { get; private set; }

    /// <summary>Nothing is under way that needs many frames, even when nobody looks at the window.</summary>
    public static bool CanDoze { get; set; }

    /// <summary>An engine that draws to a display; see <see cref="Run"/>.</summary>
    public static Engine Open(EngineOptions options, IDisplay display)
    {
        OpenFiles(options);
        return new(options, display);
    }

    /// <summary>Hands over work from any thread; it runs on the main thread at the start of the next frame.</summary>
    public static void Post(Action action) => Posted.Enqueue(action);

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit()
    {
        if (Current is { } engine)
            engine.IsQuitting = true;
    }

    /// <summary>Frame after frame until the window is closed, the program quits or the system asks it to.</summary>
    public void Run()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        while (!IsQuitting && display is { IsClosing: false })
            Step();
    }

    /// <summary>One frame, as long as given where no display sets the pace.</summary>
    public void Step(double seconds = 1 / 60.0)
    {
        time?.Advance(seconds);
        Clock.NextFrame();
        RunPosted();
        FollowWindow();
        display?.Read(Input);
        if (Input.IsTouched || wasDown)
            TouchedAt = Clock.Real;
        wasDown = Input.IsDown;
        pointer.Handle(Input);
        Keys.Handle(Input);
        Input.Forget();
        StartNew();
        frames.Run();
        Calls.Run();
        Tasks.Run();
        animations.Run();
        lateFrames.Run();
        do
        {
            StartNew();
            LayoutTree.Settle();
        }
        while (RecyclingList.SettleAll() || starting.Count > 0);
        display?.Draw();
        FinishDestroyed();
    }

    public void Dispose()
    {
        if (Current != this)
            return;
        Tell(Hook.AppQuit);
        while (Scenes.Count > 0)
            Scenes[^1].Clear();
        FinishDestroyed();
        Posted.Clear();
        Clock.Calendar = TimeProvider.System;
        Speaker?.Dispose();
        display?.Dispose();
        Current = null;
        if (hasProfile)
            Assets.Close();
        Platform.Close();
    }

    /// <summary>All that are loaded. The first holds what lives as long as the program.</summary>
    internal List<Scene> Scenes { get; } = [];

    internal Scene? ActiveScene { get; set; }

    internal TaskList Tasks { get; } = new();
    internal DelayedCalls Calls { get; } = new();

    /// <summary>Null without a window: sounds then only take their time.</summary>
    internal Speaker? Speaker { get; set; }

    /// <summary>A component has become active or stopped being so.</summary>
    internal void Schedule(Component component)
    {
        if (component is { IsActive: true, HasStarted: false } && component.Overrides(Hook.Start | Hook.Frame | Hook.LateFrame))
            starting.Add(component);
        Follow(frames, Hook.Frame);
        Follow(animations, Hook.Animate);
        Follow(lateFrames, Hook.LateFrame);

        void Follow(HookList list, Hook hook)
        {
            if (!component.Overrides(hook)) return;
            if (component.IsActive) list.Add(component);
            else list.Remove(component);
        }
    }

    internal void Forget(Component component) => leaving.Add(component);

    internal void Leave(Scene scene) => unloading.Add(scene);

    /// <summary>So that nothing unsaved is lost. Asked a second time, the system has its way.</summary>
    private void End(PosixSignalContext signal)
    {
        signal.Cancel = !IsQuitting;
        IsQuitting = true;
    }

    private static void OpenFiles(EngineOptions options)
    {
        if (Current is not null)
            throw new InvalidOperationException("an engine is running already");
        if (options.Platform is null)
            return;
        Platform.Open(options.Platform);
        Assets.Open(Platform.ContentFolder);
    }

    private static void RunPosted()
    {
        for (var count = Posted.Count; count > 0 && Posted.TryDequeue(out var action); count--)
            Guard(action);
        Guard(LogOutput.Deliver);
    }

    private void FollowWindow()
    {
        if (display is null)
            return;
        if (display.IsFocused != hasFocus)
        {
            hasFocus = !hasFocus;
            Tell(Hook.AppFocus, hasFocus);
        }
        if (display.IsMinimised != isPaused)
        {
            isPaused = !isPaused;
            Tell(Hook.AppPause, isPaused);
        }
    }

    private void StartNew()
    {
        while (starting.Count > 0)
        {
            Component[] now = [.. starting];
            starting.Clear();
            Array.Sort(now, static (a, b) => a.Serial.CompareTo(b.Serial));
            foreach (var component in now)
                component.Begin();
        }
    }

    private void FinishDestroyed()
    {
        for (var i = 0; i < unloading.Count; i++)
            unloading[i].Clear();
        unloading.Clear();
        for (var i = 0; i < leaving.Count; i++)
            if (leaving[i].IsCreated)
                leaving[i].Run(Hook.Destroyed);
        leaving.Clear();
    }

    /// <summary>Calls a rare hook of everything active, in the order of creation.</summary>
    private void Tell(Hook hook, bool flag = false)
    {
        var found = new List<Component>();
        foreach (var scene in Scenes)
            foreach (var root in scene.Roots)
                found.AddRange(root.GetAllBelow<Component>());
        found.RemoveAll(component => !component.IsActive || !component.Overrides(hook));
        foreach (var component in found.OrderBy(component => component.Serial))
            component.Run(hook, flag);
    }

    private static void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
