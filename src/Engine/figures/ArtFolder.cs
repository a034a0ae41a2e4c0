using System.Security.Cryptography;
using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>
/// The art sources of the world, named by their place in the folder. They are small, so all are kept in memory.
/// What is missing or damaged is reported in one line, and the readers go on with a stand-in.
/// </summary>
public sealed class ArtFolder
{
    private readonly SortedDictionary<string, byte[]> files = new(StringComparer.Ordinal);
    private readonly Action<ArtMistake> report;

    /// <summary>Mistakes go to the log, unless someone else takes them.</summary>
    public ArtFolder(IEnumerable<KeyValuePair<string, byte[]>> files, Action<ArtMistake>? report = null)
    {
        this.report = report ?? (mistake => Log.Warning(mistake.ToString()));
        foreach (var (name, content) in files)
            this.files[name] = content;
        Palette = Try("palette.xml", file => new ArtPalette(Read(file))) ?? ArtPalette.Plain;
        Shapes = ReadAll("shapes").SelectMany(root => root.Elements("shape"))
            .GroupBy(shape => shape.Text("name")).ToDictionary(same => same.Key, same => same.First());
    }

    public ArtPalette Palette { get; }

    /// <summary>What several figures or pieces of scenery share.</summary>
    internal IReadOnlyDictionary<string, XElement> Shapes { get; }

    public static ArtFolder Open(string folder, Action<ArtMistake>? report = null)
    {
        if (!Directory.Exists(folder))
            return new ArtFolder([], report); // what is asked for will be reported
        return new ArtFolder(Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(file =>
            KeyValuePair.Create(Path.GetRelativePath(folder, file).Replace('\\', '/'), File.ReadAllBytes(file))), report);
    }

    internal void Report(string file, string text) => report(new ArtMistake(file, 1, text));

    internal bool Has(string file) => files.ContainsKey(file);

    internal IEnumerable<string> Names(string subfolder) =>
        files.Keys.Where(name => name.StartsWith(subfolder + "/", StringComparison.Ordinal)
            && name.EndsWith(".xml", StringComparison.Ordinal));

    internal string ReadText(string file) => files.TryGetValue(file, out var content)
        ? Encoding.UTF8.GetString(content).TrimStart('\uFEFF')
        : throw new ArtException(new(file, 1, "The file is missing."));

    internal XElement Read(string file)
    {
        using var reader = XmlReader.Create(new StringReader(ReadText(file)), null, file);
        return XElement.Load(reader, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri);
    }

    /// <summary>Leaves out what cannot be read.</summary>
    internal IEnumerable<XElement> ReadAll(string subfolder)
    {
        foreach (var name in Names(subfolder))
            if (Try(name, Read) is { } element)
                yield return element;
    }

    /// <summary>Null, and one line in the log, when the file has a mistake.</summary>
    internal T? Try<T>(string file, Func<string, T> read) where T : class
    {
        try
        {
            return read(file);
        }
        catch (XmlException broken)
        {
            report(new ArtMistake(file, broken.LineNumber, broken.Message));
        }
        catch (ArtException found)
        {
            report(found.Mistake);
        }
        return null;
    }

    /// <summary>Changes when one of the files does.</summary>
    internal string Fingerprint(params IEnumerable<string> names)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var name in names)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(name));
            hash.AppendData(files.GetValueOrDefault(name) ?? []);
        }
        return Convert.ToHexString(hash.GetHashAndReset().AsSpan(0, 16));
    }
}

/// <summary>Something wrong in an art file, told to the person who drew it.</summary>
public readonly record struct ArtMistake(string File, int Line, string Text)
{
    public override string ToString() => $"{File}({Line}): {Text}";
}

internal sealed class ArtException(ArtMistake mistake) : Exception(mistake.ToString())
{
    public ArtMistake Mistake => mistake;
}
