namespace Quorvex.Game;

/// <summary>A motion that goes on by itself. Stopped, the object stays where it is.</summary>
public abstract class FixedAnimation : Component
{
    [Slot] private bool m_PlayOnAwake = true;

    public bool IsPlaying { get; private set; }

    public void Play() => IsPlaying = true;

    public void Stop() => IsPlaying = false;

    protected override void OnPrepare() => IsPlaying = m_PlayOnAwake;

    protected override void OnFrame()
    {
        if (IsPlaying)
            Move();
    }

    protected abstract void Move();
}
