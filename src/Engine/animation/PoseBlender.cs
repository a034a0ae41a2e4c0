using System.Numerics;

namespace Quorvex;

/// <summary>Leads a node from one clip's pose to another's, and gives back what the new clip leaves alone.</summary>
internal sealed class PoseBlender
{
    private readonly List<Channel> channels = [];

    /// <summary>Takes up the next clip; all that moves starts from where it is now.</summary>
    public void Enter(Node root, AnimationClip clip)
    {
        foreach (var channel in channels)
            Array.Clear(channel.Tracks);
        foreach (var track in clip.Tracks)
            if (track.Find(root, out _) is not null)
                ChannelOf(track).Take(track);
        foreach (var channel in channels)
            channel.Begin(root);
    }

    /// <summary>Poses the node.</summary>
    /// <param name="root">Where the paths start.</param>
    /// <param name="time">Within the clip.</param>
    /// <param name="weight">How much of the way to the clip's pose has been gone.</param>
    public void Apply(Node root, double time, float weight)
    {
        for (var i = 0; i < channels.Count; i++)
            channels[i].Apply(root, time, weight);
    }

    private Channel ChannelOf(AnimationTrack track)
    {
        foreach (var channel in channels)
            if (channel.Path == track.Path && channel.Property == track.Property)
                return channel;
        var added = new Channel(track);
        channels.Add(added);
        return added;
    }

    /// <summary>A property that some clip has moved. Each of its parts may have a track of its own.</summary>
    private sealed class Channel(AnimationTrack finder)
    {
        private readonly bool[] isMoved = new bool[4];
        private Vector4 rest = Vector4.Zero, from;
        private object? restObject;

        public string Path => finder.Path;
        public string Property => finder.Property;
        public AnimationTrack?[] Tracks { get; } = new AnimationTrack?[4];

        public void Take(AnimationTrack track)
        {
            if (track.Part >= 0)
                Tracks[track.Part] = track;
            else
                Array.Fill(Tracks, track);
        }

        /// <summary>Remembers the values from before the first move, and those of now.</summary>
        public void Begin(Node root)
        {
            if (finder.Find(root, out var target) is not { } property)
                return;
            if (property.HasNumbers)
                from = property.Get(target);
            for (var part = 0; part < 4; part++)
            {
                if (isMoved[part] || Tracks[part] is null)
                    continue;
                isMoved[part] = true;
                if (property.HasNumbers)
                    rest[part] = from[part];
                else
                    restObject = property.GetObject(target);
            }
        }

        public void Apply(Node root, double time, float weight)
        {
            if (!(isMoved[0] | isMoved[1] | isMoved[2] | isMoved[3]) || finder.Find(root, out var target) is not { } property)
                return;
            if (property.HasNumbers)
            {
                var now = property.Get(target);
                var next = now;
                for (var part = 0; part < 4; part++)
                    if (isMoved[part])
                        next[part] = property.Mix(from, Goal(part, time, property.Blends), weight)[part];
                if (next != now)
                    property.Set(target, next);
            }
            else
                property.SetObject(target, Tracks[0] is { } track ? track.ObjectAt(time) : restObject);
            // What is back at rest belongs to others again.
            if (weight >= 1)
                for (var part = 0; part < 4; part++)
                    isMoved[part] &= Tracks[part] is not null;
        }

        private Vector4 Goal(int part, double time, bool blends) => Tracks[part] is not { } track ? rest
            : track.Part < 0 ? track.NumbersAt(time, blends) : new Vector4(track.NumbersAt(time, blends).X);
    }
}
