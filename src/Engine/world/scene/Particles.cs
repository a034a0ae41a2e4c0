using System.Numerics;

namespace Quorvex;

/// <summary>
/// Plays an effect of the art folder where its node stands, from the start at every activation. On a canvas it is drawn at
/// its place in the order, one unit to a canvas unit.
/// </summary>
public sealed class Particles : Renderer
{
    private readonly record struct Flying(Vector3 From, Vector3 Velocity, Vector3 Force, double Start, float Lifetime);

    private readonly List<Flying> flying = [];
    private readonly List<EffectState> states = [];
    private readonly List<EffectSprite> sprites = [];
    private double started, emitted;
    private bool isEnding;

    /// <summary>The effect's name.</summary>
    public string Effect { get; set; } = "";

    /// <summary>Begins anew when it is over. Streams do so by themselves.</summary>
    public bool Loop { get; set; }

    /// <summary>Shows nothing by itself, only what is emitted.</summary>
    public bool IsManual { get; set; }

    /// <summary>Emits the effect so many times a second, in place of playing it.</summary>
    public float Rate { get; set; }

    /// <summary>Multiplies the effect's size.</summary>
    public float StartSize { get; set; } = 1;

    /// <summary>Takes the place of the effect's own colour; clear leaves that.</summary>
    public Color Color { get; set; } = Color.Clear;

    /// <summary>Where beams and projectiles lead to, in the world.</summary>
    public Vector3? Target { get; set; }

    /// <summary>Times the speed at which it runs.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Accelerates what is emitted.</summary>
    public Vector3 Force { get; set; }

    /// <summary>The force turns with the node.</summary>
    public bool IsForceLocal { get; set; }

    /// <summary>Emits nothing, and nothing of it is left.</summary>
    public bool IsStopped => !IsActive || flying.Count == 0 && Rate <= 0 && !IsPlaying;

    internal static List<Particles> All { get; } = [];

    public void Restart()
    {
        (started, emitted, isEnding) = (Time, Time, false);
        flying.Clear();
    }

    /// <summary>Plays it once from here to there within so many seconds.</summary>
    public void Play(Vector3 target, float seconds)
    {
        (Target, Speed) = (target, (Source?.Seconds ?? 1) / MathF.Max(.01f, seconds));
        Restart();
    }

    /// <summary>What is on its way still ends.</summary>
    public void Stop()
    {
        if (isEnding)
            return;
        if (IsLasting)
            started = Time - Age % 1 * Length;
        (isEnding, Rate) = (true, 0);
    }

    /// <summary>Sends one copy of the effect on its way, all in the world's measures.</summary>
    public void Emit(Vector3 position, Vector3 velocity, float lifetime)
    {
        if (lifetime > 0)
            flying.Add(new(position, velocity, WorldForce, Time, lifetime));
    }

    protected override void OnActivated()
    {
        Restart();
        All.Add(this);
    }

    protected override void OnDeactivated() => All.Remove(this);

    private protected override void OnAnimate()
    {
        for (var i = flying.Count - 1; i >= 0; i--)
            if (Time - flying[i].Start >= flying[i].Lifetime)
                flying.RemoveAt(i);
        if (Rate <= 0)
            return;
        for (; emitted < Time; emitted += 1 / Rate)
            Emit(Node.WorldPosition, Vector3.Zero, (float)Length);
    }

    /// <summary>All that is to be seen now.</summary>
    internal List<EffectState> Now()
    {
        states.Clear();
        if (Source is not { } effect)
            return states;
        var place = Node is UiNode ? Matrix4x4.Identity : Node.ToWorld;
        float age = Age, size = StartSize * new Vector3(place.M21, place.M22, place.M23).Length();
        var heading = float.RadiansToDegrees(MathF.Atan2(place.M31, place.M33));
        var colour = Color.A > 0 ? new(Color.R, Color.G, Color.B) : effect.Colour;
        if (IsPlaying)
        {
            var left = isEnding && effect.IsLasting ? 1 - age : 1;
            states.Add(new(effect, place.Translation, Target ?? place.Translation, heading, size * left, colour,
                IsLasting ? age % 1 : age));
        }
        foreach (var one in flying)
        {
            var passed = (float)(Time - one.Start);
            Vector3 now = At(one, passed), end = At(one, one.Lifetime);
            states.Add(new(effect, effect.Flies ? one.From : now, end, heading, size, colour,
                Math.Clamp(passed / one.Lifetime, 0, 1)));
        }
        return states;
    }

    /// <summary>Draws on a canvas.</summary>
    internal void Draw(Painter painter)
    {
        sprites.Clear();
        foreach (var state in Now())
            EffectSprites.Add(state, WorldView.Canvas, World.Shapes, sprites);
        foreach (var sprite in sprites)
            painter.Draw(World.Shapes.Texture, sprite.Quad);
    }

    private double Time => Node is UiNode ? Clock.Now : World.Time;

    private static Vector3 At(in Flying one, float time) => one.From + one.Velocity * time + one.Force * (time * time / 2);

    private Vector3 WorldForce => IsForceLocal ? Vector3.TransformNormal(Force, Node.ToWorld) : Force;

    private ParticleEffect? Source => World.Effects.GetValueOrDefault(Effect);

    /// <summary>Goes on until it is stopped.</summary>
    public bool IsLasting => Loop || Source is { IsLasting: true };

    private bool IsPlaying => !IsManual && Rate <= 0 && Source is not null && (IsLasting && !isEnding || Age < 1);

    private double Length => MathF.Max(.01f, (Source?.Seconds ?? 1) / MathF.Max(.01f, Speed));

    private float Age => (float)((Time - started) / Length);
}
