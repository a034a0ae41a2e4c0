using System.Xml.Linq;

namespace Quorvex;

/// <summary>All figures of the art folder, by name.</summary>
public sealed class FigureLibrary
{
    private const string GamePiece = """
        <figure name="?" height="1.4" radius=".45" idle="still">
          <part name="body">
            <lathe profile="0 0, .45 0, .45 .2, .25 .35, .2 .8, 0 .85"/>
            <ball at="0 1.1 0" radius=".3"/>
          </part>
        </figure>
        """;

    private readonly ArtFolder art;
    private readonly Dictionary<string, FigureModel> figures;
    private readonly HashSet<string> missing = [];
    private readonly FigureModel standIn;

    public FigureLibrary(ArtFolder art, MeshCache cache)
    {
        this.art = art;
        Clips = MotionClip.LoadAll(art);
        string[] shared = ["palette.xml", .. art.Names("shapes")];
        var reader = new FigureReader(art, Clips, cache);
        figures = art.Names("figures").AsParallel().AsOrdered()
            .Select(file => art.Try(file, _ => reader.Read(art.Read(file), art.Fingerprint([file, .. shared]))))
            .AsSequential().OfType<FigureModel>().GroupBy(figure => figure.Name)
            .ToDictionary(same => same.Key, same => same.First());
        var still = new MotionClip(XElement.Parse("<clip name='still' loop='1'/>"), null);
        standIn = new FigureReader(art, new Dictionary<string, MotionClip> { [still.Name] = still }, cache)
            .Read(XElement.Parse(GamePiece), "2");
    }

    public IReadOnlyDictionary<string, MotionClip> Clips { get; }
    public IEnumerable<FigureModel> All => figures.Values;

    /// <summary>An unknown name gives a plain game piece, and one line in the log.</summary>
    public FigureModel this[string name]
    {
        get
        {
            if (figures.TryGetValue(name, out var figure))
                return figure;
            if (missing.Add(name))
                art.Report("figures", $"There is no figure '{name}'.");
            return standIn;
        }
    }
}
