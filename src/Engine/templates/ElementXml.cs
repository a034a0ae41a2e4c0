/*
 * Builds an element tree from XML in one forward pass, giving each element and setting the line
 * where it stands. The outer Read opens the reader and turns a syntax error into a report and a
 * null; the inner one calls itself for each child and relies on where the reader was left. Stray
 * text is reported, but reading goes on.
 */
using System.Xml;

namespace Quorvex;

/// <summary>Reads an XML file as elements that know their lines.</summary>
internal static class ElementXml
{
    /// <summary>
    /// Indentation and comments must not arrive as nodes, since the inner Read reports whatever is
    /// neither an element nor an end tag.
    /// </summary>
    private static readonly XmlReaderSettings Options = new() { IgnoreComments = true, IgnoreProcessingInstructions = true, IgnoreWhitespace = true };

    /// <summary>The root, or null after a mistake in the file's form.</summary>
    public static Element? Read(Stream stream, string file, MistakeReport report)
    {
        try
        {
            using var reader = XmlReader.Create(stream, Options);
            reader.MoveToContent();
            return Read(reader, file, report);
        }
        catch (XmlException mistake)
        {
            // The message ends with the place, which the report has already.
            var text = mistake.Message;
            var end = text.LastIndexOf(" Line ", StringComparison.Ordinal);
            report(new(file, Math.Max(1, mistake.LineNumber)), end < 0 ? text : text[..end]);
            return null;
        }
    }

    private static Element Read(XmlReader reader, string file, MistakeReport report)
    {
        var lines = (IXmlLineInfo)reader;
        var element = new Element(reader.Name, new(file, lines.LineNumber));
        // Must be asked before moving to the attributes, because on an attribute it is false.
        var isEmpty = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute())
            element.Settings.Add(new(reader.Name, reader.Value, new(file, lines.LineNumber)));
        if (isEmpty)
            return element;
        // A child's call stops on its own end tag or, if empty, within its tag, so the next Read
        // goes on behind it.
        while (reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
            {
                element.Children.Add(Read(reader, file, report));
                continue;
            }
            var line = lines.LineNumber + reader.Value.TakeWhile(char.IsWhiteSpace).Count(letter => letter == '\n');
            report(new(file, line), "text between elements has no meaning here; texts stand in attributes");
        }
        return element;
    }
}
