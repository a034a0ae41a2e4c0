using SkiaSharp;

namespace Quorvex.Content;

/// <summary>
/// Draws every screen of the built content at the two usual window shapes, side by side in one picture. Pages that a screen
/// stores switched off, such as those of its tabs, get pictures of their own.
/// </summary>
internal sealed class ContactSheet : IDisposable
{
    private const int Width = 360, Gap = 24, Columns = 4, Caption = 30;

    private static readonly (int Width, int Height)[] Windows = [(720, 1280), (720, 1600)];

    private readonly CoreObjectProxyManager records = new();
    private readonly string work = Directory.CreateTempSubdirectory("sheet").FullName;
    private readonly string language;

    /// <param name="output">The built content.</param>
    /// <param name="language">As the fields of texts are called.</param>
    public ContactSheet(string output, string language)
    {
        records.loadBinary(File.ReadAllBytes(Path.Combine(output, ContentFolder.DataSheet)));
        this.language = language;
    }

    /// <param name="bundles">All are open.</param>
    /// <param name="file">The PNG file to write.</param>
    /// <returns>The texts that found no room, with the screens they are on.</returns>
    public List<Mistake> Draw(IEnumerable<Bundle> bundles, string file)
    {
        var cut = new List<Mistake>();
        var screens = bundles.SelectMany(bundle => bundle.AssetNames.Order(StringComparer.Ordinal).SelectMany(name => Views(bundle, name)))
            .DistinctBy(screen => screen.Name).ToList(); // many small parts may be alike
        var shots = new Dictionary<(int Screen, int Height), string>();
        foreach (var size in Windows)
        {
            using var engine = Engine.Headless(new() { Size = size });
            foreach (var (i, screen) in screens.Index())
                engine.Picture(shots[(i, size.Height)] = Path.Combine(work, $"{shots.Count}.png"), Assets.Builder.Node(screen.Root),
                    shown => cut.AddRange(shown.GetAllBelow<Label>().Where(label => label.IsCut).Select(label => Tell(screen.Root, label))));
        }
        Compose(screens.Select(screen => screen.Name).ToList(), shots, file);
        return [.. cut.Distinct()];
    }

    public void Dispose() => Directory.Delete(work, recursive: true);

    private static Mistake Tell(Element screen, Label label) => new(screen.Place.File, screen.Place.Line, $"no room for \"{label.Text}\"");

    private IEnumerable<(string Name, Element Root)> Views(Bundle bundle, string name)
    {
        if (Read(bundle, name) is not { Name: "ui" } root)
            yield break;
        yield return ($"{bundle.Name}:{name}", root);
        for (var page = 0; page < HiddenPages(root, []).Count(); page++)
        {
            var view = Read(bundle, name)!;
            var path = HiddenPages(view, []).ElementAt(page);
            foreach (var element in path)
                element.Settings.RemoveAll(setting => setting.Name == "active");
            // Another page of the same tabs would lie over it.
            var list = path[^1].Find("slot")?.Value.Split('[')[0];
            foreach (var other in path.Length > 1 && list is not null ? path[^2].Children : [])
                if (other != path[^1] && other.Find("slot")?.Value.Split('[') is [var same, _, ..] && same == list)
                    other.Settings.Add(new("active", "false", other.Place));
            yield return ($"{bundle.Name}:{name} {path[^1].Find("name")?.Value ?? path[^1].Find("class")?.Value ?? list}", view);
        }
    }

    /// <summary>All that is switched off, would fill its place and is known by a name, each with the elements around it.</summary>
    private static IEnumerable<Element[]> HiddenPages(Element element, Element[] around)
    {
        Element[] path = [.. around, element];
        if (element.Find("active")?.Value == "false" && element.Find("at")?.Value == "fill" &&
            element.Settings.Exists(setting => setting.Name is "name" or "class" or "slot") && element.Children.Exists(child => child.Name != "add"))
            yield return path;
        foreach (var child in element.Children)
            if (child.Name != "template")
                foreach (var page in HiddenPages(child, path))
                    yield return page;
    }

    private Element? Read(Bundle bundle, string name)
    {
        using var stream = bundle.OpenFile($"{name}.node");
        if (stream is null)
            return null;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        var root = ElementFile.Read(bytes);
        FillTexts(root);
        FillRows(root);
        return root;
    }

    /// <summary>Shows what the game would: the texts that ids name, and samples of what code fills in.</summary>
    private void FillTexts(Element element)
    {
        var text = element.Find("textid") is { } id && int.TryParse(id.Value, out var number)
            ? records.getCoreObject<AutoGen.String>(number)?.getAttribute(language).ToString() : element.Find("sample")?.Value;
        if (text is not null && element.Name is "label" or "button" or "toggle")
        {
            element.Settings.RemoveAll(setting => setting.Name == "text");
            element.Settings.Add(new("text", text, element.Place));
        }
        foreach (var child in element.Children)
            FillTexts(child);
    }

    /// <summary>Draws rows that code will make as often as their template says: where it stands, or below each other in a list.</summary>
    private static void FillRows(Element element)
    {
        foreach (var child in element.Children)
            FillRows(child);
        for (var i = element.Children.Count - 1; i >= 0; i--)
        {
            if (element.Children[i] is not { Name: "template", Children: [var row] } template ||
                !int.TryParse(template.Find("sample")?.Value, out var count))
                continue;
            var rows = Enumerable.Range(1, count).Select(number => Copy(row, number)).ToList();
            if (element.Find("class") is { } list && Assets.Class(list.Value)?.IsAssignableTo(typeof(RecyclingList)) == true)
                element.Children.Insert(0, InColumn(rows, element));
            else
                element.Children.InsertRange(i, rows);
        }
    }

    private static Element InColumn(List<Element> rows, Element list)
    {
        // Rows without a width of their own fill the list.
        var isWide = rows.Exists(row => row.Find("size")?.Value is not { } size || size.StartsWith('x'));
        return new("column", list.Place)
        {
            Settings =
            [
                new("at", "top fill", list.Place), new("align", "Top", list.Place), new("stretch", isWide ? "Width" : "None", list.Place),
                .. list.Settings.Where(setting => setting.Name is "gap" or "Gap" or "padding" or "Padding"),
            ],
            Children = rows,
        };
    }

    /// <summary>The ids of a copy are its own.</summary>
    private static Element Copy(Element element, int number) => new(element.Name, element.Place)
    {
        Settings = [.. element.Settings.Select(setting => setting with { Scope = setting.Scope + (number << 16) })],
        Children = [.. element.Children.Select(child => Copy(child, number))],
    };

    private static void Compose(List<string> names, Dictionary<(int Screen, int Height), string> shots, string file)
    {
        var heights = Windows.Select(size => Width * size.Height / size.Width).ToArray();
        var (cellWidth, cellHeight) = ((Width + Gap) * Windows.Length, heights.Max() + Caption + Gap);
        var rows = (names.Count + Columns - 1) / Columns;
        using var surface = SKSurface.Create(new SKImageInfo(cellWidth * Math.Min(Columns, names.Count) + Gap, cellHeight * rows + Gap));
        using var font = new SKFont { Size = 20 };
        using var ink = new SKPaint { Color = SKColors.White };
        surface.Canvas.Clear(new SKColor(40, 40, 48));
        for (var i = 0; i < names.Count; i++)
        {
            var (x, y) = (Gap + i % Columns * cellWidth, Gap + i / Columns * cellHeight);
            surface.Canvas.DrawText(names[i], x, y + Caption - 10, SKTextAlign.Left, font, ink);
            for (var shape = 0; shape < Windows.Length; shape++)
            {
                using var shot = SKImage.FromEncodedData(shots[(i, Windows[shape].Height)]);
                var place = SKRect.Create(x + shape * (Width + Gap), y + Caption, Width, heights[shape]);
                surface.Canvas.DrawImage(shot, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            }
        }
        using var picture = surface.Snapshot();
        using var png = picture.Encode();
        File.WriteAllBytes(file, png.ToArray());
    }
}
