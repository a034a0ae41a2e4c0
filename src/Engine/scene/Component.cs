using System.Collections;

namespace Quorvex;

/// <summary>
/// Gives a node something to do. Derived classes override the hooks they need; fields marked with <see cref="SlotAttribute"/>
/// are filled by the template before <see cref="OnCreate"/>.
/// </summary>
public abstract class Component : IDestroyable
{
    private static int lastSerial;
    private readonly Hook hooks;
    private bool enabled = true;

    protected Component() => hooks = Hooks.Of(GetType());

    public Node Node { get; internal set; } = null!;

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value || IsDestroyed)
                return;
            enabled = value;
            Node?.OnLayoutChanged();
            FollowNode();
        }
    }

    /// <summary>Enabled, with its node and all parents switched on, in a scene.</summary>
    public bool IsActive { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>The children are seen and touched only inside the node.</summary>
    internal virtual bool Cuts => false;

    /// <summary>Right before <see cref="OnCreate"/>, for classes that others derive from: those need not think of it.</summary>
    protected virtual void OnPrepare() { }

    /// <summary>Once, with all template fields filled, parents before children. Outer parents may still be missing.</summary>
    protected virtual void OnCreate() { }

    /// <summary>Each time the component becomes active.</summary>
    protected virtual void OnActivated() { }

    /// <summary>Each time it stops being active.</summary>
    protected virtual void OnDeactivated() { }

    /// <summary>Once, before the first <see cref="OnFrame"/> and before anything is measured or drawn.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnFrame() { }

    /// <summary>After all frames, tasks and animations.</summary>
    protected virtual void OnLateFrame() { }

    /// <summary>At the end of the frame, only where <see cref="OnCreate"/> has run.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>The window was minimised or came back.</summary>
    protected virtual void OnAppPause(bool isPaused) { }

    protected virtual void OnAppFocus(bool hasFocus) { }

    protected virtual void OnAppQuit() { }

    /// <summary>On a camera's node, after it has drawn: makes one image of the other.</summary>
    protected virtual void OnCameraImage(CameraImage source, CameraImage target) => ImageEffects.Draw(source, target);

    /// <summary>Where the engine's own players of motion move on.</summary>
    private protected virtual void OnAnimate() { }

    /// <summary>Starts a task; its first step runs inside this call. It ends when the node is switched off or destroyed.</summary>
    public TaskHandle StartTask(IEnumerator routine) => TaskList.Start(this, routine);

    /// <summary>Ends all tasks of this component; a step in progress finishes first.</summary>
    public void StopTasks() => Engine.Current?.Tasks.Stop(this);

    /// <summary>Calls an action after some game time, and again every so often where that is asked for.</summary>
    public DelayedCall Call(double after, Action action, double every = 0) => DelayedCalls.Start(this, after, action, every);

    /// <summary>Takes this component off its node.</summary>
    public void Remove() => Node.Remove(this);

    internal int Serial { get; private set; }

    internal bool IsCreated { get; private set; }

    internal bool HasStarted { get; private set; }

    internal bool Overrides(Hook hook) => (hooks & hook) != 0;

    internal void Create()
    {
        if (IsCreated || IsDestroyed)
            return;
        Serial = ++lastSerial;
        if (Overrides(Hook.Only))
            OnlyAttribute.Keep(this);
        Run(Hook.Prepare);
        Run(Hook.Create);
        IsCreated = true;
    }

    /// <summary>Brings <see cref="IsActive"/> in line with the node and tells the component.</summary>
    internal void FollowNode()
    {
        var now = enabled && IsCreated && !IsDestroyed && Node.IsActive;
        if (now == IsActive)
            return;
        IsActive = now;
        if (Engine.Current is { } engine)
            engine.Schedule(this);
        Run(now ? Hook.Activated : Hook.Deactivated);
    }

    internal void Begin()
    {
        if (HasStarted || !IsActive)
            return;
        HasStarted = true;
        Run(Hook.Start);
    }

    internal void MarkDestroyed()
    {
        IsDestroyed = true;
        if (Overrides(Hook.Only))
            OnlyAttribute.Forget(this);
    }

    internal void Change(CameraImage source, CameraImage target)
    {
        try
        {
            OnCameraImage(source, target);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    /// <summary>An exception ends only the call it left.</summary>
    internal void Run(Hook hook, bool flag = false)
    {
        if (!Overrides(hook))
            return;
        try
        {
            switch (hook)
            {
                case Hook.Prepare: OnPrepare(); break;
                case Hook.Create: OnCreate(); break;
                case Hook.Activated: OnActivated(); break;
                case Hook.Deactivated: OnDeactivated(); break;
                case Hook.Start: OnStart(); break;
                case Hook.Frame: OnFrame(); break;
                case Hook.Animate: OnAnimate(); break;
                case Hook.LateFrame: OnLateFrame(); break;
                case Hook.Destroyed: OnDestroyed(); break;
                case Hook.AppPause: OnAppPause(flag); break;
                case Hook.AppFocus: OnAppFocus(flag); break;
                case Hook.AppQuit: OnAppQuit(); break;
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
