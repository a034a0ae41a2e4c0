using System.Collections;
using System.Diagnostics;

namespace Quorvex;

/// <summary>The art of the world, read from the package when it is first needed.</summary>
public static class World
{
    private const string Folder = "art/battle/";

    /// <summary>What a frame of a loading screen may take for the field, and for the figures beside it.</summary>
    private static readonly TimeSpan LoadingStep = TimeSpan.FromMilliseconds(12), PaintingStep = TimeSpan.FromMilliseconds(6);

    private static readonly Lock Reading = new();
    private static Source? source;
    private static long frame;
    private static double now;

    /// <summary>How fast figures and effects move; 0 stops them while windows live on.</summary>
    public static double Pace { get; set; } = 1;

    public static FigureLibrary Figures => Now.Figures;
    public static IReadOnlyDictionary<string, ParticleEffect> Effects => Now.Effects;

    /// <summary>
    /// Has everything ready before the first camera comes: reads the art on another thread, then finds out how fast figures
    /// are drawn here. Without a window nothing is needed.
    /// </summary>
    public static IEnumerator Prepare()
    {
        if (WorldRenderer.Current is null)
            yield break;
        yield return Task.Run(static () => Shapes);
        foreach (var _ in WorldRenderer.ChooseDrawing())
            yield return null;
    }

    /// <summary>
    /// Makes what a camera needs for its first frame, while a match loads. It waits for the next frame as often as a loading
    /// screen needs to stay alive.
    /// </summary>
    public static IEnumerator Prepare(Camera camera)
    {
        var start = Stopwatch.GetTimestamp();
        foreach (var step in WorldRenderer.Current?.Prepare(camera) ?? [])
        {
            while (step is { IsCompleted: false })
                yield return null;
            if (Stopwatch.GetElapsedTime(start) < LoadingStep)
                continue;
            yield return null;
            start = Stopwatch.GetTimestamp();
        }
    }

    /// <summary>There is something on which figures can be painted. It comes with the first camera, long before its stage.</summary>
    public static bool HasField => WorldRenderer.Current is not { Field: null };

    /// <summary>After a match: gives back the memory of all painted figures but the newest.</summary>
    public static void FreeOld() => Pictures?.FreeOld();

    /// <summary>
    /// Tells which units will fight next. Where figures are shown as cached pictures, <see cref="PaintAhead"/> makes them; what
    /// it leaves comes bit by bit while the match runs.
    /// </summary>
    public static void Expect(IEnumerable<(string Figure, Team Team)> units) =>
        Pictures?.Expect(units.Select(unit => (Figures[unit.Figure], unit.Team)));

    /// <summary>Paints expected pictures for some milliseconds, while a match loads; false when none is left to do.</summary>
    public static bool PaintAhead() => Pictures?.PaintAhead(PaintingStep) ?? false;

    /// <summary>Paints a few of them where a frame has time for it; false when none is left to do.</summary>
    public static bool PaintBetween() => Pictures?.PaintBetween() ?? false;

    /// <summary>The last frame was short: there is time to paint what will be needed later.</summary>
    public static bool IsFluent => Clock.RealDelta < .02;

    /// <summary>
    /// The picture of a unit's card, for a window of so many pixels in its frame. It is painted when first asked for, in
    /// about 10 ms; without a window it is empty.
    /// </summary>
    public static Texture Card(string figure, int width, int height) => WorldRenderer.Current is { } renderer
        ? renderer.Cards.Paint(Figures[figure], Team.Blue, width, height)
        : new Texture((int)(width * CardPicture.Overhang), (int)(height * CardPicture.Overhang));

    /// <summary>A figure's movement in pictures of so many pixels, still to be painted; null without a window.</summary>
    /// <param name="figure">Who moves.</param>
    /// <param name="team">Whose colours he wears.</param>
    /// <param name="clip">What he does.</param>
    /// <param name="turn">Degrees to the side; 0 looks at the viewer.</param>
    /// <param name="start">The second that is shown first.</param>
    /// <param name="side">Width and height of the pictures.</param>
    public static FigureFilm? Film(FigureModel figure, Team team, string clip, float turn, float start, int side) =>
        WorldRenderer.Current?.Films.Make(figure, team, Figures.Clips.GetValueOrDefault(clip) ?? figure.Idle, turn, start, side);

    /// <summary>The world's own time. It moves only in frames that ask for it, which all with an effect do.</summary>
    internal static double Time
    {
        get
        {
            if (frame != Clock.Frame)
                (frame, now) = (Clock.Frame, now + Delta);
            return now;
        }
    }

    internal static double Delta => Clock.Delta * Pace;

    internal static ArtFolder Art => Now.Art;
    internal static MeshCache Meshes => Now.Meshes;

    /// <summary>What the effects are made of.</summary>
    internal static EffectAtlas Shapes => Now.Shapes.Value;

    /// <summary>Takes other art than that of the package.</summary>
    internal static void Use(ArtFolder art, MeshCache meshes) => source = new Source(art, meshes, Assets.Package);

    private static SpriteCache? Pictures => WorldRenderer.Current?.Field?.Sprites;

    private static Source Now
    {
        get
        {
            lock (Reading)
                return source is not null && source.Package == Assets.Package ? source : source = Read(Assets.Package);
        }
    }

    private static Source Read(Bundle? package)
    {
        var files = package?.FileNames.Where(name => name.StartsWith(Folder, StringComparison.Ordinal)) ?? [];
        return new Source(new ArtFolder(files.Select(name => KeyValuePair.Create(name[Folder.Length..], Bytes(package!, name)))),
            MeshCache.Open(Path.Combine(Platform.ContentFolder, ContentFolder.Meshes)), package);
    }

    private static byte[] Bytes(Bundle package, string name)
    {
        using var file = package.OpenFile(name);
        var bytes = new MemoryStream();
        file?.CopyTo(bytes);
        return bytes.ToArray();
    }

    private sealed class Source(ArtFolder art, MeshCache meshes, Bundle? package)
    {
        public Bundle? Package => package;
        public ArtFolder Art => art;
        public MeshCache Meshes => meshes;
        public Lazy<EffectAtlas> Shapes { get; } = new(() => new EffectAtlas(art));
        public FigureLibrary Figures { get; } = new(art, meshes);
        public IReadOnlyDictionary<string, ParticleEffect> Effects { get; } = ParticleEffect.LoadAll(art);
    }
}
