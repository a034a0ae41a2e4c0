using System.Numerics;

namespace Quorvex;

/// <summary>Plays an effect of the art folder where its node stands, from the start at every activation.</summary>
public sealed class Particles : Component
{
    private static readonly List<Particles> Shown = [];

    private double started;
    private bool isEnding;

    /// <summary>The effect's name.</summary>
    public string Effect { get; set; } = "";

    /// <summary>Begins anew when it is over. Streams do so by themselves.</summary>
    public bool Loop { get; set; }

    /// <summary>Multiplies the effect's size.</summary>
    public float StartSize { get; set; } = 1;

    /// <summary>Takes the place of the effect's own colour; clear leaves that.</summary>
    public Color Color { get; set; } = Color.Clear;

    /// <summary>Where beams and projectiles lead to, in the world.</summary>
    public Vector3? Target { get; set; }

    /// <summary>Times the speed at which it runs.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Emits nothing, and nothing of it is left.</summary>
    public bool IsStopped => !IsActive || Source == null || (!IsLasting || isEnding) && Age >= 1;

    internal static List<Particles> All => Shown;

    public void Restart() => (started, isEnding) = (Clock.Now, false);

    /// <summary>What is on its way still ends.</summary>
    public void Stop()
    {
        if (isEnding)
            return;
        if (IsLasting)
            started = Clock.Now - Age % 1 * Length;
        isEnding = true;
    }

    protected override void OnActivated()
    {
        Restart();
        Shown.Add(this);
    }

    protected override void OnDeactivated() => Shown.Remove(this);

    /// <summary>Null when there is nothing to see.</summary>
    internal EffectState? Now()
    {
        if (IsStopped || Source is not { } effect)
            return null;
        Matrix4x4 place = Node.ToWorld;
        float age = Age, size = StartSize * new Vector3(place.M21, place.M22, place.M23).Length();
        if (isEnding && effect.IsLasting)
            size *= 1 - age;
        return new EffectState(effect, place.Translation, Target ?? place.Translation,
            float.RadiansToDegrees(MathF.Atan2(place.M31, place.M33)), size,
            Color.A > 0 ? new(Color.R, Color.G, Color.B) : effect.Colour, IsLasting ? age % 1 : age);
    }

    private ParticleEffect? Source => World.Effects.GetValueOrDefault(Effect);

    private bool IsLasting => Loop || Source is { IsLasting: true };

    private double Length => MathF.Max(.01f, (Source?.Seconds ?? 1) / MathF.Max(.01f, Speed));

    private float Age => (float)((Clock.Now - started) / Length);
}
