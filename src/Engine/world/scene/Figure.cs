using System.Numerics;

namespace Quorvex;

/// <summary>
/// Shows a figure of the art folder where its node stands. Of its first material it heeds the shader, which names a look,
/// "_TintColor" and "_Rim_Light_Intensity".
/// </summary>
public sealed class Figure : Renderer
{
    private static readonly List<Figure> Shown = [];

    private UnitState? unit;
    private string model = "", motion = "idle";
    private float struck, untilHit, strikeSeconds, reactionSeconds;

    /// <summary>The figure's name.</summary>
    public string Model
    {
        get => model;
        set => (model, unit) = (value, null);
    }

    /// <summary>It cannot walk.</summary>
    public bool IsBuilding => Unit.Figure.IsBuilding;

    /// <summary>What it does: idle, walk, attack, or a clip by its name. Setting the present one changes nothing.</summary>
    public string Motion
    {
        get => motion;
        set
        {
            if (motion == value)
                return;
            (motion, Time, strikeSeconds) = (value, 0, 0);
            if (unit != null)
                ChooseClip(unit);
        }
    }

    /// <summary>From 0 to 1 through the motion.</summary>
    public float Time { get; set; }

    /// <summary>How fast the motion runs by itself; 0 leaves its time to others.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Tells that its motion has come to a moment: "hit" when a blow lands.</summary>
    public Signal<string> Reached { get; } = new();

    /// <summary>A ring in the team's colour at its feet.</summary>
    public bool HasRing { get; set; } = true;

    /// <summary>What plays on top of the motion now: pop, hit, die.</summary>
    public string Reaction { get; private set; } = "";

    public override (Vector3 Min, Vector3 Max) Bounds
    {
        get
        {
            var now = Now();
            float scale = now.Figure.Scale * now.Size, radius = now.Figure.Radius * scale;
            var foot = now.Position + Vector3.UnitY * now.Figure.Hover * scale;
            return (foot - new Vector3(radius, 0, radius), foot + new Vector3(radius, now.Figure.Height * scale, radius));
        }
    }

    internal static List<Figure> All => Shown;

    /// <summary>One attack whose blow lands after so many seconds of so many.</summary>
    public void Strike(float hitAfter, float seconds)
    {
        (motion, Time, struck) = ("", 0, 0);
        Motion = "attack";
        (untilHit, strikeSeconds) = (hitAfter, MathF.Max(.01f, seconds));
    }

    /// <summary>Starts a reaction, also when it is playing. An empty name ends it.</summary>
    /// <param name="reaction">Its name.</param>
    /// <param name="seconds">How long it takes, if not its usual time.</param>
    public void React(string reaction, float seconds = 0)
    {
        Reaction = reaction;
        Unit.Reaction = World.Figures.Clips.GetValueOrDefault(reaction);
        Unit.ReactionTime = 0;
        reactionSeconds = seconds > 0 ? seconds : Unit.Reaction?.Seconds ?? 1;
        ChooseClip(Unit);
    }

    protected override void OnActivated() => Shown.Add(this);

    protected override void OnDeactivated() => Shown.Remove(this);

    // What comes before it is first drawn may be a state that names no team.
    private protected override void OnDressed()
    {
        if (SharedMaterials is [var material, ..])
            ReadLook(material.Shader, Unit);
    }

    private protected override void OnAnimate()
    {
        var passed = (float)World.Delta;
        if (Unit.Reaction is { } reaction && (Unit.ReactionTime += passed / reactionSeconds) >= 1)
        {
            Unit.ReactionTime = 1;
            if (reaction.Name is not "die" and not "collapse") // stays down
                React("");
        }
        if (strikeSeconds > 0)
            Strike(passed * Speed);
        else if (Speed != 0)
            Time = Unit.Clip.After(Time, passed * Speed);
    }

    /// <summary>Its state at this moment.</summary>
    internal UnitState Now()
    {
        var now = Unit;
        var place = Node.ToWorld;
        now.Position = place.Translation;
        now.Heading = float.RadiansToDegrees(MathF.Atan2(place.M31, place.M33));
        now.Size = new Vector3(place.M21, place.M22, place.M23).Length();
        now.Time = now.Clip == now.Reaction ? now.ReactionTime : Time;
        now.HasRing = HasRing && !now.Figure.IsBuilding && Reaction is not ("die" or "collapse");
        if (SharedMaterials is not [var material, ..])
            return now;
        ReadLook(material.Shader, now);
        now.Tint = material.Has("_TintColor") ? material.GetVector("_TintColor") : default;
        now.Rim = Math.Clamp(material.GetFloat("_Rim_Light_Intensity"), 0, 1);
        return now;
    }

    private UnitState Unit => unit ??= Make();

    private UnitState Make()
    {
        var figure = World.Figures[model];
        return new UnitState { Figure = figure, Clip = Clip(figure, motion) };
    }

    private void ChooseClip(UnitState unit) =>
        unit.Clip = unit.Reaction is { MovesParts: true } reaction ? reaction : Clip(unit.Figure, motion);

    private static MotionClip Clip(FigureModel figure, string name) => name switch
    {
        "idle" => figure.Idle,
        "walk" => figure.Walk,
        "attack" => figure.Attack,
        _ => World.Figures.Clips.GetValueOrDefault(name) ?? figure.Idle,
    };

    /// <summary>The clip's own blow meets the moment at which the game's lands.</summary>
    private void Strike(float passed)
    {
        var isWeaponUp = struck == 0 || struck < untilHit;
        struck += passed;
        var hit = Unit.Clip.Hit;
        Time = struck < untilHit ? struck / untilHit * hit
            : MathF.Min(1, hit + (struck - untilHit) / MathF.Max(.01f, strikeSeconds - untilHit) * (1 - hit));
        if (isWeaponUp && struck >= untilHit)
            Reached.Raise("hit");
        if (struck >= strikeSeconds)
            Motion = "idle";
    }

    /// <summary>A state keeps the team that the figure had before.</summary>
    private static void ReadLook(string shader, UnitState unit)
    {
        unit.Look = UnitLook.Plain;
        foreach (var word in shader.AsSpan().Split('-'))
            switch (shader.AsSpan(word))
            {
                case "blue": unit.Team = Team.Blue; break;
                case "red": unit.Team = Team.Red; break;
                case "phantom": unit.Look = UnitLook.Phantom; break;
                case "frozen": unit.Look = UnitLook.Frozen; break;
                case "preview": unit.Look = UnitLook.Preview; break;
            }
    }
}
