/*
 * Reads the plans of sounds and the instruments they use, then records the sounds and puts them
 * into the bundle. Read comes first: it fills the dictionaries through Add and checks each plan
 * against the instruments. Record then makes the files in parallel, and only reads those
 * dictionaries. Each file ends with a hash of all that shaped it, by which the next build decides
 * whether the old bytes can be used again.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quorvex.Content;

/// <summary>
/// The sounds of the game, which are written down as layers, notes and bars, and recorded here. One that is unchanged is taken
/// from the last build.
/// </summary>
internal sealed class SoundFiles
{
    public const string Folder = "sounds";

    /// <summary>Change it whenever the same plan gives another sound.</summary>
    private const string Format = "sounds 3";

    private const string Instruments = "instruments.json", Extension = ".qoa";

    /// <summary>
    /// Unknown members and nulls where none are allowed raise a JsonException, which Add turns into
    /// a mistake; otherwise a misspelled setting would be ignored silently.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
        RespectNullableAnnotations = true,
    };

    private readonly MistakeList mistakes;
    private readonly Dictionary<string, Layer[]> instruments = [];
    private readonly Dictionary<string, SoundPlan> plans = [];
    /// <summary>
    /// The JSON behind each instrument and plan, by the object made from it. Fingerprint hashes
    /// these texts, so each object needs its entry before Record runs.
    /// </summary>
    private readonly Dictionary<object, string> texts = [];

    private SoundFiles(MistakeList mistakes) => this.mistakes = mistakes;

    public IReadOnlyDictionary<string, SoundPlan> Plans => plans;

    /// <summary>Whether a file of the folder holds plans rather than a sound itself.</summary>
    public static bool IsPlan(string file) => file.EndsWith(".json", StringComparison.Ordinal);

    /// <summary>Reads and checks all plans; nothing is recorded yet.</summary>
    public static SoundFiles Read(string source, MistakeList mistakes)
    {
        var sounds = new SoundFiles(mistakes);
        var folder = Path.Combine(source, Folder);
        // Without the folder there are simply no sounds; that is no mistake.
        if (!Directory.Exists(folder))
            return sounds;
        // The ordinal order fixes which of two plans with one name counts as the duplicate,
        // whatever order the file system returns. The sort below is stable and puts false before
        // true, so files called instruments.json come first in any subfolder, and Check already
        // knows all instruments.
        var files = Directory.EnumerateFiles(folder, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal).ToList();
        // All others play these.
        foreach (var path in files.OrderBy(path => Path.GetFileName(path) != Instruments))
            foreach (var member in JsonSource.Read(source, Path.GetRelativePath(source, path).Replace('\\', '/'), mistakes)?.Members ?? [])
                if (Path.GetFileName(path) == Instruments)
                    sounds.Add(sounds.instruments, member);
                else if (sounds.Add(sounds.plans, member) is { } plan)
                    sounds.Check(plan, member);
        return sounds;
    }

    /// <param name="output">The folder of the last build, which has most of them already.</param>
    public void Record(string output, BundleContent bundle)
    {
        var old = LastBuild(output);
        // Several threads write here at once; the bundle is filled only after they are done.
        var files = new ConcurrentDictionary<string, byte[]>();
        // The longest first, or one processor ends up with it alone.
        var plans = this.plans.OrderBy(plan => plan.Value.Music is null).ToList();
        // Without buffering each thread takes one plan at a time, in the order of the list. Chunks
        // could give several long pieces to one thread and undo the sorting.
        Parallel.ForEach(Partitioner.Create(plans, EnumerablePartitionerOptions.NoBuffering), plan =>
        {
            // A file is its takes, one byte for solo and the 32 bytes of this hash. An old file
            // that ends with the same hash is kept whole; a change to the plan, to one of its
            // instruments or to Format gives another hash and a new recording.
            var mark = Fingerprint(plan.Value);
            files[plan.Key] = old.GetValueOrDefault(plan.Key) is { } known && known.AsSpan().EndsWith(mark) ? known
                : [.. Takes(plan.Value), plan.Value.Solo ? Sound.SoloMark : (byte)0, .. mark];
        });
        foreach (var (name, file) in files)
            bundle.Files.Add(name + Extension, file);
    }

    private IEnumerable<byte> Takes(SoundPlan plan) => Enumerable.Range(0, plan.Takes).SelectMany(take => Pack(Studio.Record(plan, instruments, take)));

    /// <summary>
    /// Equal channels are packed as one, so a sound without stereo takes no space for a second.
    /// </summary>
    private static byte[] Pack(Stereo sound) =>
        sound.Left.AsSpan().SequenceEqual(sound.Right) ? SoundPacker.Pack(sound.Left) : SoundPacker.Pack(sound.Left, sound.Right);

    private T? Add<T>(Dictionary<string, T> all, Member member) where T : class
    {
        try
        {
            var text = member.Value.ToJson();
            var item = JsonSerializer.Deserialize<T>(text, Options)!;
            // The first entry of a name stays. The second is reported but still returned, so that
            // its own mistakes show in the same build.
            if (!all.TryAdd(member.Name, item))
                mistakes.Add(member.Place, $"there is a \"{member.Name}\" in another file already");
            texts[item] = text;
            return item;
        }
        catch (JsonException error)
        {
            // A path such as "$.layers[0]" loses its start because Report puts "$." in front
            // again. The rest of the message is cut off, since its line numbers count in the text
            // made by ToJson and not in the content file.
            Report(member, error.Path?.TrimStart('$', '.') ?? "", error.Message.Split(" Path:")[0]);
            return null;
        }
    }

    private void Check(SoundPlan plan, Member member)
    {
        // An instrument can be named in two places; the mistake points to "play" if the name
        // stands there, and to the parts of the music otherwise.
        foreach (var name in plan.Instruments.Where(name => !instruments.ContainsKey(name)))
            Report(member, plan.Play.ContainsKey(name) ? $"play.{name}" : "music.parts", $"there is no instrument {name}{Likeness.Hint(name, instruments.Keys)}");
        if (plan.Takes < 1 || plan.Takes > Studio.MostTakes)
            Report(member, "takes", $"there are 1 to {Studio.MostTakes} takes");
        // The score is read here only for its mistakes, and the result is dropped. Music alone is
        // enough to be heard; without it there must be a layer or something to play.
        if (plan.Music is { } music)
            Score.Read(music, (path, text) => Report(member, $"music.{path}", text));
        else if (plan.Layers.Length == 0 && plan.Play.Count == 0)
            Report(member, "", "nothing is to be heard");
    }

    /// <summary>
    /// If the path leads to no node, the mistake goes to the member itself.
    /// </summary>
    private void Report(Member member, string path, string text) =>
        mistakes.Add(member.Value.Follow($"$.{path}") ?? member.Place, text);

    /// <summary>Stands behind each file, where players do not look.</summary>
    private byte[] Fingerprint(SoundPlan plan) =>
        SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', [Format, texts[plan], .. plan.Instruments.Select(name => texts[instruments[name]])])));

    private static Dictionary<string, byte[]> LastBuild(string output)
    {
        var folder = Path.Combine(output, ContentFolder.Bundles);
        // Before the first build there is no folder, so nothing is known and all sounds are
        // recorded.
        foreach (var file in Directory.Exists(folder) ? Directory.EnumerateFiles(folder, $"*{ContentFolder.BundleExtension}") : [])
            try
            {
                using var archive = new BundleArchive(file);
                // Only the bundle named like the folder holds sounds. ToDictionary reads all
                // entries at once, which it must, as the archive is closed on return. The
                // extension is cut off so that the keys equal the names of the plans.
                if (BundleManifest.Read(Encoding.UTF8.GetString(archive.Read(BundleManifest.Entry) ?? [])).Name == Folder)
                    return archive.Names.Where(name => name.EndsWith(Extension, StringComparison.Ordinal))
                        .ToDictionary(name => name[..^Extension.Length], name => archive.Read(name)!);
            }
            catch (InvalidDataException)
            {
                // A damaged file only costs time.
            }
        return [];
    }
}
