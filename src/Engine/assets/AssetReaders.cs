using System.Text;

namespace Quorvex;

/// <summary>What kinds of files there are besides templates and data, and who reads them.</summary>
internal static class AssetReaders
{
    private static readonly Dictionary<Type, Reader> Readers = new()
    {
        [typeof(string)] = new([".txt", ".json", ".xml", ".csv", ".bytes"], (_, bytes) => Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF')),
        [typeof(byte[])] = new([".bytes", ".bin", ".txt", ".json", ".xml", ".csv"], (_, bytes) => bytes),
        [typeof(Font)] = new([".ttf", ".ttc", ".otf"], Font.Read),
        [typeof(Material)] = new([".material"], MaterialReader.Read),
        [typeof(Sound)] = new([".qoa"], Sound.Read),
        [typeof(Texture)] = new([".png", ".jpg", ".webp"], (_, bytes) => Texture.Read(bytes)),
    };

    /// <param name="read">Gets name and content; null when the file is damaged.</param>
    public static void Add<T>(string[] extensions, Func<string, byte[], T?> read) where T : class => Readers[typeof(T)] = new(extensions, read);

    public static Reader? Find(Type type) => Readers.GetValueOrDefault(type);

    /// <summary>Whether such an object stands for a file; a text or its bytes are plain values.</summary>
    public static bool IsLoaded(Type type) => type != typeof(string) && !type.IsArray && Readers.ContainsKey(type);

    /// <summary>The type that a file is read as when nobody wants a certain one.</summary>
    public static Type? NaturalType(string extension) => Readers.FirstOrDefault(reader => reader.Value.Extensions.Contains(extension)).Key;

    public sealed record Reader(string[] Extensions, Func<string, byte[], object?> Read);
}
