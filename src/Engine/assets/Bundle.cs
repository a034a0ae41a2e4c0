using System.Text;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// A packed folder of content. What is missing or has another type than the wanted one gives null and no message: the
/// caller knows what it means.
/// </summary>
public sealed class Bundle
{
    /// <summary>Names drawings that serve as sprites of a bundle, one a line: "TabInfo icons/info".</summary>
    internal const string SpriteList = "sprites.txt";

    private readonly BundleArchive archive;
    private readonly Dictionary<string, List<string>> files = [];
    private readonly Dictionary<string, object> kept = [];
    private readonly Dictionary<string, WeakReference<object>> native = [];
    private readonly List<DataAsset> data = [];
    private readonly Dictionary<string, string> drawings = [];

    private Bundle(BundleArchive archive)
    {
        this.archive = archive;
        var entry = archive.Read(BundleManifest.Entry) ?? throw new InvalidDataException("there is no manifest");
        var manifest = BundleManifest.Read(Encoding.UTF8.GetString(entry));
        (Name, Dependencies) = (manifest.Name, manifest.Needs);
        foreach (var file in manifest.Files)
        {
            var name = WithoutExtension(file);
            if (!files.TryGetValue(name, out var same))
                files.Add(name, same = []);
            same.Add(file);
        }
        foreach (var line in Encoding.UTF8.GetString(archive.Read(SpriteList) ?? []).Split('\n', StringSplitOptions.TrimEntries))
            if (line.Split(' ', 2) is [var name, var drawing])
                drawings[name] = drawing;
    }

    public string Name { get; }

    /// <summary>All bundles that must be open before assets of this one are loaded, indirect ones included.</summary>
    public IReadOnlyList<string> Dependencies { get; }

    public IReadOnlyCollection<string> AssetNames => [.. files.Keys, .. drawings.Keys];

    /// <summary>All files as they were packed.</summary>
    public IReadOnlyCollection<string> FileNames => archive.Names;

    public bool IsOpen { get; private set; } = true;

    /// <summary>Null when the file is missing or damaged, or a bundle of this name is open already.</summary>
    public static Bundle? Open(string file)
    {
        BundleArchive? archive = null;
        try
        {
            archive = new BundleArchive(file);
            var bundle = new Bundle(archive);
            if (Assets.Add(bundle))
                return bundle;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            // The caller has the message for it.
        }
        archive?.Dispose();
        return null;
    }

    /// <summary>The same as a wait; it is over in the next frame.</summary>
    public static LoadRequest<Bundle> OpenAsync(string file) => new(() => Open(file));

    public T? Load<T>(string name) where T : class => Load(name, typeof(T)) as T;

    /// <summary>
    /// An asset by its exact name. A component type gives the component on the template's root. Templates and data stay the
    /// same objects while the bundle is open.
    /// </summary>
    public object? Load(string name, Type type)
    {
        if (!IsOpen)
            return null;
        if (drawings.TryGetValue(name, out var drawing) && type.IsAssignableFrom(typeof(Sprite)))
            return kept.TryGetValue(name, out var known) ? known : Assets.Art.Sprite(drawing) is { } sprite ? kept[name] = sprite.Named(name) : null;
        if (!files.TryGetValue(name, out var same))
            return null;
        try
        {
            foreach (var file in same)
                if (Load(name, file, type) is { } asset)
                    return asset;
        }
        catch (InvalidDataException error)
        {
            Log.Error($"{Name}:{name} cannot be read: {error.Message}");
        }
        return null;
    }

    public LoadRequest<object> LoadAsync(string name, Type type) => new(() => Load(name, type));

    /// <summary>A file as it was packed, null when there is none. Any thread may read it while the bundle is open.</summary>
    public Stream? OpenFile(string file) => archive.Open(file);

    /// <summary>The same without a copy, for what is large; it may be used after the bundle has closed.</summary>
    internal SKData? MapFile(string file) => archive.Map(file);

    /// <param name="destroyAssets">Ends templates and data too; otherwise those in use live on.</param>
    public void Close(bool destroyAssets)
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        Assets.Remove(this);
        if (destroyAssets)
        {
            foreach (var node in kept.Values.OfType<Node>())
                node.Destroy();
            foreach (var asset in data)
                asset.Destroy();
        }
        kept.Clear();
        archive.Dispose();
    }

    private static string WithoutExtension(string file) =>
        file.LastIndexOf('.') is var dot && dot > file.LastIndexOf('/') ? file[..dot] : file;

    private object? Load(string name, string file, Type type)
    {
        var extension = file[WithoutExtension(file).Length..];
        switch (extension)
        {
            case ".node":
                if (!type.IsAssignableTo(typeof(Component)) && !type.IsAssignableFrom(typeof(UiNode)) && !type.IsInterface)
                    return null;
                var root = kept.TryGetValue(file, out var node) ? (Node)node : Build(name, file);
                return type.IsInstanceOfType(root) ? root : root.Components.FirstOrDefault(type.IsInstanceOfType);
            case ".data":
                var asset = kept.TryGetValue(file, out var known) ? known : BuildData(name, file);
                return type.IsInstanceOfType(asset) ? asset : null;
            case ".clip":
                if (!type.IsAssignableFrom(typeof(AnimationClip)))
                    return null;
                return kept.TryGetValue(file, out var clip) ? clip
                    : Assets.Builder.Clip(ElementFile.Read(archive.Read(file))) is { } made ? kept[file] = made : null;
            default:
                return Read(name, file, extension, type);
        }
    }

    private Node Build(string name, string file) =>
        Assets.Builder.Node(ElementFile.Read(archive.Read(file)), root =>
        {
            root.Name = name;
            kept.Add(file, root);
        });

    private object? BuildData(string name, string file)
    {
        var asset = Assets.Builder.Data(ElementFile.Read(archive.Read(file)), out var made, root =>
        {
            if (root is DataAsset named)
                named.Name = name;
            kept.Add(file, root);
        });
        if (Assets.IsChecking)
            return asset;
        data.AddRange(made);
        foreach (var inner in made)
            inner.OnActivated();
        return asset;
    }

    private object? Read(string name, string file, string extension, Type type)
    {
        if (type == typeof(object))
            type = AssetReaders.NaturalType(extension) ?? typeof(byte[]);
        // A sprite is the whole of its texture.
        if (AssetReaders.Find(type == typeof(Sprite) ? typeof(Texture) : type) is not { } reader || !reader.Extensions.Contains(extension))
            return null;
        var key = $"{file} {type.Name}";
        if (native.TryGetValue(key, out var reference) && reference.TryGetTarget(out var known))
            return known;
        var asset = type == typeof(Sprite)
            ? Read(name, file, extension, typeof(Texture)) is Texture picture ? Sprite.Of(picture).Named(name) : null
            : reader.Read(name, archive.Read(file)!);
        if (asset is Texture texture)
            texture.Name = name;
        if (asset is not null)
            native[key] = new(asset);
        return asset;
    }
}
