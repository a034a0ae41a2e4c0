using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Quorvex.Game;

public enum WebBlockKind { Title, Heading, Text, Item, Picture, Button }

/// <param name="Text">With tags as labels know them; of a picture the name of a drawing.</param>
/// <param name="Link">Where a button leads.</param>
public readonly record struct WebBlock(WebBlockKind Kind, string Text, string Link = "");

/// <summary>Reads a page that is well-formed XML: headings, paragraphs, lists, bold, pictures and links. Scripts and styles are nothing here.</summary>
public static partial class WebPage
{
    private static readonly XmlReaderSettings Format = new() { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };

    /// <exception cref="XmlException">It is no such page.</exception>
    public static List<WebBlock> Read(Stream page)
    {
        using var reader = XmlReader.Create(page, Format);
        var blocks = new List<WebBlock>();
        Add(blocks, XDocument.Load(reader).Root!);
        return blocks.Count > 0 ? blocks : throw new XmlException("there is nothing to show");
    }

    private static void Add(List<WebBlock> blocks, XElement element)
    {
        switch (element.Name.LocalName)
        {
            case "head" or "script" or "style":
                break;
            case "img":
                blocks.Add(new(WebBlockKind.Picture, element.Attribute("src")?.Value ?? ""));
                break;
            // A link that stands alone is a button.
            case "p" when element.Elements().ToList() is [{ Name.LocalName: "a" } link] && element.Value.Trim() == link.Value.Trim():
                blocks.Add(new(WebBlockKind.Button, TextOf(link), link.Attribute("href")?.Value ?? ""));
                break;
            case "h1" or "h2" or "h3" or "h4" or "p" or "li":
                var kind = element.Name.LocalName switch
                {
                    "h1" => WebBlockKind.Title,
                    "p" => WebBlockKind.Text,
                    "li" => WebBlockKind.Item,
                    _ => WebBlockKind.Heading,
                };
                if (TextOf(element) is { Length: > 0 } text) blocks.Add(new(kind, text));
                foreach (var picture in element.Elements().Where(static child => child.Name.LocalName == "img"))
                    Add(blocks, picture);
                break;
            default:
                foreach (var child in element.Elements())
                    Add(blocks, child);
                break;
        }
    }

    private static string TextOf(XElement element)
    {
        var text = new StringBuilder();
        foreach (var child in element.Nodes())
            Write(text, child);
        return text.ToString().Trim();
    }

    private static void Write(StringBuilder text, XNode node)
    {
        if (node is XText words)
            text.Append(Quorvex.Text.Escape(Blanks().Replace(words.Value, " ")));
        if (node is not XElement element)
            return;
        var (open, close) = element.Name.LocalName switch
        {
            "b" or "strong" => ("<b>", "</b>"),
            "br" => ("\n", ""),
            // A bracket in an address would end the tag.
            "a" when element.Attribute("href")?.Value is { Length: > 0 } link && link.AsSpan().IndexOfAny('<', '>') < 0 =>
                ($"<link={link}><color=blue>", "</color></link>"),
            _ => ("", ""),
        };
        text.Append(open);
        foreach (var child in element.Nodes())
            Write(text, child);
        text.Append(close);
    }

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();
}
