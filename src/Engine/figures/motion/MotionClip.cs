using System.Xml.Linq;

namespace Quorvex;

/// <summary>A movement of a figure. Its time runs from 0 to 1.</summary>
public sealed class MotionClip
{
    private readonly Dictionary<string, MotionTrack> tracks;

    /// <summary>Takes over from the model what it does not set itself.</summary>
    internal MotionClip(XElement element, MotionClip? model)
    {
        tracks = model is null ? [] : new(model.tracks);
        foreach (var part in element.Elements("part"))
            tracks[part.Text("name")] = new MotionTrack(part);
        Name = element.Text("name");
        LoopSeconds = element.Number("loop", model?.LoopSeconds ?? 0);
        Seconds = element.Number("seconds", LoopSeconds > 0 ? LoopSeconds : model?.Seconds ?? 1);
        Hit = element.Number("hit", model?.Hit ?? 0);
        Sound = element.Text("sound", model?.Sound ?? "");
        Frames = Math.Max(1, (int)element.Number("frames", model?.Frames ?? 1));
        Whole = tracks.GetValueOrDefault("whole");
    }

    public string Name { get; }

    /// <summary>How long it takes by itself. An attack takes as long as the game says.</summary>
    public float Seconds { get; }

    /// <summary>When the blow lands, from 0 to 1.</summary>
    public float Hit { get; }

    /// <summary>What the blow sounds like; nothing for what flies off instead.</summary>
    public string Sound { get; }

    public bool IsLoop => LoopSeconds > 0;

    internal float LoopSeconds { get; }

    /// <summary>How many steps of it the sprite cache keeps.</summary>
    internal int Frames { get; }

    /// <summary>What it does to the figure as a whole.</summary>
    internal MotionTrack? Whole { get; }

    /// <summary>Of a reaction: it takes the place of what the figure does.</summary>
    internal bool MovesParts => tracks.Count > (Whole is null ? 0 : 1);

    /// <summary>The time of the clip so many seconds later.</summary>
    internal float After(float time, float seconds) =>
        IsLoop ? (time + seconds / Seconds) % 1 : MathF.Min(1, time + seconds / Seconds);

    internal MotionTrack? Track(string part) => tracks.GetValueOrDefault(part);

    internal static Dictionary<string, MotionClip> LoadAll(ArtFolder art)
    {
        Dictionary<string, MotionClip> clips = [];
        foreach (var file in art.Names("motion"))
            art.Try(file, _ =>
            {
                foreach (var element in art.Read(file).Elements("clip"))
                    clips[element.Text("name")] = new MotionClip(element, Model(element));
                return clips;
            });
        return clips;

        MotionClip? Model(XElement element) => element.Text("like") is not { Length: > 0 } name ? null
            : clips.GetValueOrDefault(name) ?? throw element.Mistake($"Clip '{name}' must stand before the one like it.");
    }
}
