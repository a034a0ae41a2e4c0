using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;

namespace Quorvex;

/// <summary>Reads the small part of SVG that the drawings are written in; content/art/ui/README.md describes it.</summary>
internal sealed partial class DrawingReader
{
    private readonly IReadOnlyDictionary<string, SKColor[]> paints;
    private readonly Dictionary<string, XElement> symbols = [];
    private readonly List<List<Shape>> groups = [[]];
    private SKRect frame;

    private DrawingReader(IReadOnlyDictionary<string, SKColor[]> paints) => this.paints = paints;

    /// <param name="svg">The text of the file.</param>
    /// <param name="paints">Colours for the shapes whose data-paint names them: one chest serves for all kinds.</param>
    /// <exception cref="XmlException">The file is damaged; the message names the line.</exception>
    public static Drawing Read(Stream svg, IReadOnlyDictionary<string, SKColor[]> paints)
    {
        var root = XDocument.Load(svg, LoadOptions.SetLineInfo).Root!;
        return new DrawingReader(paints).Read(root);
    }

    private Drawing Read(XElement root)
    {
        foreach (var element in root.Descendants().Where(e => e.Attribute("style") is not null))
            foreach (Match part in StylePart().Matches(element.Attribute("style")!.Value)) // editors like to move attributes there
                element.SetAttributeValue(part.Groups[1].Value.Trim(), part.Groups[2].Value.Trim());

        var box = Numbers(root.Attribute("viewBox")?.Value ?? "");
        if (box.Length != 4)
            throw Mistake(root, "the drawing needs a viewBox of four numbers");
        frame = SKRect.Create(box[0], box[1], box[2], box[3]);
        foreach (var symbol in root.Elements(root.Name.Namespace + "defs").Elements())
            symbols[symbol.Attribute("id")?.Value ?? ""] = symbol;
        Add(root, []);
        var isSliced = root.Attribute("preserveAspectRatio")?.Value.EndsWith("slice", StringComparison.Ordinal) == true;
        return new Drawing(frame, root.Attribute("overflow")?.Value == "hidden", isSliced, groups);
    }

    private void Add(XElement element, XElement[] parents)
    {
        XElement[] chain = [element, .. parents];
        switch (element.Name.LocalName)
        {
            case "svg" or "g":
                if (element.Attribute("class")?.Value == "contour")
                    groups.Add([]);
                foreach (var child in element.Elements())
                    Add(child, chain);
                break;
            case "use":
                var name = element.Attribute("href")?.Value.TrimStart('#') ?? "";
                if (!symbols.TryGetValue(name, out var symbol) || parents.Contains(symbol))
                    throw Mistake(element, $"there is no \"{name}\" to use here");
                Add(symbol, chain);
                break;
            case "path" or "rect" or "circle" or "ellipse":
                var shape = ToShape(chain);
                if (!shape.IsBare && groups[^1].All(other => other.IsBare))
                    groups.Add([]); // glows and shadows ahead of the first part stay behind its contour
                groups[^1].Add(shape);
                break;
        }
    }

    /// <param name="chain">The element and all that stand around it, innermost first.</param>
    private Shape ToShape(XElement[] chain)
    {
        string? Find(string name) => // "none" stops what a group hands down
            chain.Attributes(name).FirstOrDefault()?.Value is { } value and not "none" ? value : null;

        var element = chain[0];
        try
        {
            var placement = SKMatrix.Identity;
            foreach (var around in chain)
                placement = placement.PostConcat(Placement(around.Attribute("transform")?.Value ?? ""));
            var opacity = chain.Aggregate(1f, (product, e) => product * ((float?)e.Attribute("opacity") ?? 1));
            var colours = Colours(Find("stroke") ?? Find("fill"), Find("data-foot"), Find("data-paint"));
            return new Shape(Outline(element), placement, Find("stroke") is null ? 0 : Numbers(Find("stroke-width") ?? "1")[0])
            {
                Id = element.Attribute("id")?.Value,
                Colours = [.. colours.Select(colour => colour.WithAlpha((byte)(colour.Alpha * opacity)))],
                Blur = (float?)element.Attribute("data-blur") ?? 0,
                Finish = colours.Length > 1 ? Find("class") ?? "normal" : "bare",
            };
        }
        catch (FormatException mistake)
        {
            throw Mistake(element, mistake.Message);
        }
    }

    private SKColor[] Colours(string? top, string? foot, string? paint)
    {
        if (paint is not null && paints.TryGetValue(paint, out var painted))
            return painted;
        return [.. new[] { top, foot }.OfType<string>().Select(colour => Color.Parse(colour).ToSkia())];
    }

    private ShapeOutline Outline(XElement shape)
    {
        float N(string name, float otherwise = 0) => (float?)shape.Attribute(name) ?? otherwise;

        var middle = new SKPoint(frame.MidX, frame.MidY);
        if (shape.Attribute("d") is { } data)
            return new(data.Value, default, 0, 0, middle);

        // Circles are rectangles with very round corners.
        float rx = N("rx", N("r")), ry = N("ry", rx);
        var box = shape.Name.LocalName == "rect"
            ? SKRect.Create(N("x"), N("y"), N("width"), N("height"))
            : SKRect.Create(N("cx") - rx, N("cy") - ry, rx * 2, ry * 2);
        return new(null, box, rx, ry, middle);
    }

    private static SKMatrix Placement(string transform)
    {
        var whole = SKMatrix.Identity;
        foreach (Match step in TransformStep().Matches(transform))
        {
            var n = Numbers(step.Groups[2].Value);
            whole = whole.PreConcat(step.Groups[1].Value switch
            {
                "translate" => SKMatrix.CreateTranslation(n[0], n.ElementAtOrDefault(1)),
                "rotate" => SKMatrix.CreateRotationDegrees(n[0], n.ElementAtOrDefault(1), n.ElementAtOrDefault(2)),
                "scale" => SKMatrix.CreateScale(n[0], n[^1]),
                "matrix" when n.Length == 6 => new SKMatrix(n[0], n[2], n[4], n[1], n[3], n[5], 0, 0, 1),
                var other => throw new FormatException($"\"{other}\" is no known transform"),
            });
        }
        return whole;
    }

    private static float[] Numbers(string list) =>
        [.. Number().Matches(list).Select(number => float.Parse(number.Value, CultureInfo.InvariantCulture))];

    private static XmlException Mistake(XElement element, string message)
    {
        var place = (IXmlLineInfo)element;
        return new XmlException(message, null, place.LineNumber, place.LinePosition);
    }

    [GeneratedRegex("([^:;]+):([^;]+)")]
    private static partial Regex StylePart();

    [GeneratedRegex(@"(\w+)\(([^)]*)\)")]
    private static partial Regex TransformStep();

    [GeneratedRegex(@"-?[\d.]+(e-?\d+)?")]
    private static partial Regex Number();
}
