namespace Quorvex.Game;

/// <summary>Music that loops. One piece fades into the next, in real time, so that it changes while the game is paused.</summary>
internal sealed class MusicChannel : Component
{
    /// <summary>4 dB, and the seconds on the way there and back.</summary>
    private const float SteppedBack = 0.63f, WayBack = 0.1f, WayForth = 0.5f;

    private const double BackTime = 1;

    private readonly List<Piece> pieces = [];
    private Piece? current;
    private float wanted, presence = 1;
    private double backUntil;
    private bool isMuted;

    public bool Mute
    {
        set
        {
            isMuted = value;
            foreach (var piece in pieces)
                piece.Source.Mute = value;
        }
    }

    /// <summary>Of the piece that plays, from 0 to 1; the next one begins at full volume.</summary>
    public float Volume { set => current?.Power = wanted = value * value; }

    /// <summary>What is on its way out already comes back.</summary>
    public void Play(Sound? clip)
    {
        current = clip is null ? null : pieces.Find(piece => piece.Source.Clip == clip) ?? Begin(clip);
        wanted = 1;
    }

    /// <summary>Leaves room for a great moment.</summary>
    public void StepBack() => backUntil = Clock.Real + BackTime;

    protected override void OnFrame()
    {
        presence = Clock.Real < backUntil
            ? Math.Max(SteppedBack, presence - (float)Clock.RealDelta / WayBack)
            : Math.Min(1, presence + (float)Clock.RealDelta / WayForth);
        var step = (float)Clock.RealDelta / KSAudioManager.FADE_TIME;
        for (var i = pieces.Count - 1; i >= 0; i--)
        {
            var piece = pieces[i];
            piece.Power += Math.Clamp((piece == current ? wanted : 0) - piece.Power, -step, step);
            piece.Source.Volume = MathF.Sqrt(piece.Power) * presence;
            if (piece == current || piece.Power > 0)
                continue;
            piece.Source.Remove();
            pieces.RemoveAt(i);
        }
    }

    private Piece Begin(Sound clip)
    {
        var source = Node.Add<SoundSource>();
        (source.Clip, source.Volume, source.Mute, source.Loop) = (clip, 0, isMuted, true);
        source.Play();
        var piece = new Piece(source);
        pieces.Add(piece);
        return piece;
    }

    private sealed class Piece(SoundSource source)
    {
        public SoundSource Source => source;

        /// <summary>The square of its volume: where two pieces share it, they are together as loud as one.</summary>
        public float Power;
    }
}
