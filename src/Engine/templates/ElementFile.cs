/*
 * Turns a tree of elements into bytes and back. Write walks the tree once, gathers each different
 * text in a table and puts only its index in the body; the file is then the form byte, the table
 * and the body. Read loads the table first and rebuilds the tree from the indexes. Both sides must
 * name the same fields in the same order, as the bytes carry no labels.
 */
namespace Quorvex;

/// <summary>The packed form of a template or data file: no XML to parse when the game starts.</summary>
internal static class ElementFile
{
    /// <summary>
    /// Read refuses a file whose first byte differs, so a change of the layout needs a new number
    /// here.
    /// </summary>
    private const byte Form = 1;

    /// <summary>The extension that tells what a packed file holds, null for an element that cannot be a file's root.</summary>
    public static string? Extension(Element root) => root.Name switch
    {
        "ui" or "node" => ".node",
        "data" => ".data",
        "clip" => ".clip",
        "material" => ".material",
        _ => null,
    };

    public static byte[] Write(Element root)
    {
        var texts = new Dictionary<string, int>(StringComparer.Ordinal);
        var body = new ByteWriter(4096);
        // The body is written before the file is put together, because the table that precedes it
        // is complete only after the walk.
        Write(root);

        var file = new ByteWriter(body.Length + 4096);
        file.Byte(Form);
        file.Int32(texts.Count);
        foreach (var text in texts.Keys)
            file.Str(text);
        file.Bytes(body.Written);
        return file.Written.ToArray();

        void Write(Element element)
        {
            Text(element.Name);
            Place(element.Place);
            // More than 65535 settings throw an OverflowException instead of being cut to a wrong
            // count.
            body.UInt16(checked((ushort)element.Settings.Count));
            foreach (var setting in element.Settings)
            {
                Text(setting.Name);
                Text(setting.Value);
                Place(setting.Place);
                body.Int32(setting.Scope);
            }
            body.Int32(element.Children.Count);
            foreach (var child in element.Children)
                Write(child);
        }

        void Text(string text)
        {
            // The count is taken before the text is added, so the first text gets 0, the next 1.
            if (!texts.TryGetValue(text, out var index))
                texts.Add(text, index = texts.Count);
            body.Int32(index);
        }

        void Place(SourceLine place)
        {
            Text(place.File);
            body.Int32(place.Line);
        }
    }

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static Element Read(ReadOnlySpan<byte> file)
    {
        var reader = new ByteReader(file);
        if (reader.Byte() != Form)
            throw new InvalidDataException("the file was packed by another version of the program");
        var texts = new string[reader.Count(2)];
        for (var i = 0; i < texts.Length; i++)
            texts[i] = reader.Str();
        return Read(ref reader, texts, 0);
    }

    private static Element Read(ref ByteReader reader, string[] texts, int depth)
    {
        // Stops a damaged file before the recursion overflows the stack, which no caller could
        // catch.
        if (depth > 200)
            throw new InvalidDataException("elements are nested too deeply");
        var element = new Element(Text(ref reader, texts), Place(ref reader, texts));
        for (var count = reader.UInt16(); count > 0; count--)
            element.Settings.Add(new(Text(ref reader, texts), Text(ref reader, texts), Place(ref reader, texts), reader.Int32()));
        // The smallest element takes 18 bytes: name 4, place 8, count of settings 2, count of
        // children 4.
        for (var count = reader.Count(18); count > 0; count--)
            element.Children.Add(Read(ref reader, texts, depth + 1));
        return element;
    }

    private static SourceLine Place(ref ByteReader reader, string[] texts) => new(Text(ref reader, texts), reader.Int32());

    /// <summary>
    /// As uint a negative index becomes huge, so one comparison refuses both ends.
    /// </summary>
    private static string Text(ref ByteReader reader, string[] texts) =>
        reader.Int32() is var index && (uint)index < (uint)texts.Length ? texts[index] : throw new InvalidDataException($"there is no text {index}");
}
