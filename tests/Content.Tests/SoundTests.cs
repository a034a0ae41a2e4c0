/*
 * Checks the sounds made from written plans, both the game's own and a small plan that the tests
 * break on purpose. The first test reads the real plans, unpacks the built sound of each one and
 * measures loudness, peak and the seam between end and beginning. The others write a plan and its
 * instruments into a temporary folder: one looks for mistakes at their lines, the other builds
 * twice and compares the bytes.
 */
using Quorvex;
using Quorvex.Content;

namespace Content.Tests;

public sealed class SoundTests : IDisposable
{
    private const string Plan = """
        {
          "knock": {
            "takes": 3, "layers": [{ "partials": "1:1:0.1", "pitch": "0:300 0.1:200", "volume": "0:1 0.1:0" }],
            "play": { "marimba": "0:c4 0.1:e4" },
          },
          "song": {
            "music": {
              "loop": true,
              "parts": { "tune": { "plays": "marimba" } },
              "form": "A A",
              "sections": {
                "A": {
                  "chords": "C | Am",
                  "tune": "c4 e4 - 2",
                },
              },
            },
          },
        }
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("sounds").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Needs the built bundles in the content folder, which must come from the same plans that are
    /// read here.
    /// </summary>
    [Fact]
    public void The_games_own_are_even_and_clean()
    {
        var mistakes = new MistakeList();
        var plans = SoundFiles.Read(Path.GetFullPath(Path.Combine(ContentFolder.Path, "../../content")), mistakes).Plans;
        Assert.Empty(mistakes);
        using var archive = Open(ContentFolder.Path);
        Assert.All(plans, plan =>
        {
            var sound = Unpack(plan.Key, archive.Read($"{plan.Key}.qoa")!);
            // The measured loudness may lie up to 1 below the planned value but only 0.3 above it.
            // Music is measured in another way than the rest, hence the flag.
            Assert.InRange(Loudness.Of(sound, plan.Value.Music is not null), plan.Value.Loudness - 1, plan.Value.Loudness + 0.3);
            // The step is the largest jump between neighbouring samples on the left. It serves
            // below as the measure for the jump from the last sample to the first, so a sound that
            // is rough in itself may have a rougher seam.
            var (peak, step) = (0f, 0f);
            for (var i = 1; i < sound.Length; i++)
            {
                peak = Math.Max(peak, Math.Max(Math.Abs(sound.Left[i]), Math.Abs(sound.Right[i])));
                step = Math.Max(step, Math.Abs(sound.Left[i] - sound.Left[i - 1]));
            }
            // The lower bound catches a sound that is all but silent, the upper one keeps some
            // room below full scale at 1.
            Assert.InRange(peak, 0.02f, 0.95f);
            // A jump from the end to the beginning would click at each round.
            Assert.InRange(Math.Abs(sound.Left[0] - sound.Left[^1]), 0, step);
        });
    }

    [Theory]
    [InlineData("\"1:1:0.1\"", "\"1:1:x\"", 3, "must be numbers")]
    [InlineData("0.1:200", "0:200", 3, "values over seconds")]
    [InlineData("\"layers\"", "\"layer\"", 3, "layer")]
    [InlineData("\"takes\": 3", "\"takes\": 9", 3, "1 to 5 takes")]
    [InlineData("0.1:e4", "0.1:h4", 4, "\"h4\" is no note")]
    [InlineData("{ \"marimba\"", "{ \"marinba\"", 4, "no instrument marinba; marimba?")]
    [InlineData("A A", "A B", 10, "no section B")]
    [InlineData("C | Am", "C | Ax", 13, "\"Ax\" is no chord")]
    [InlineData("c4 e4 - 2", "c4 | e4 | g4", 13, "do not fill")]
    [InlineData("\"tune\": \"", "\"tone\": \"", 14, "tone is no part")]
    public void Mistakes_name_their_line(string right, string wrong, int line, string message)
    {
        // Replace does nothing when the piece is not found. Without this check a changed plan
        // would turn the case into a test of a correct one.
        Assert.Contains(right, Plan);
        Write(Plan.Replace(right, wrong));
        var mistakes = new MistakeList();
        SoundFiles.Read(folder, mistakes);
        Assert.Contains(mistakes, mistake => mistake.File == "sounds/some.json" && mistake.Line == line && mistake.Text.Contains(message));
    }

    /// <summary>
    /// Only the instrument's file differs between the two builds. Both sounds use the marimba, so
    /// not one file may keep its old bytes.
    /// </summary>
    [Fact]
    public void A_changed_instrument_is_heard_in_the_next_build()
    {
        Write(Plan);
        var first = Record();
        Write(Plan, ring: "1:1:0.9");
        Assert.All(Record(), file => Assert.NotEqual(first[file.Key], file.Value));
    }

    /// <summary>
    /// Builds the plans in the folder and returns the files by name. The packed bundle is written
    /// back into the same folder, which the next call hands to the recorder again; without that,
    /// the second build would not find the first one's results.
    /// </summary>
    private SortedDictionary<string, byte[]> Record()
    {
        var mistakes = new MistakeList();
        var bundle = new BundleContent(SoundFiles.Folder);
        var sounds = SoundFiles.Read(folder, mistakes);
        Assert.Empty(mistakes);
        sounds.Record(folder, bundle);
        foreach (var (name, bytes) in BundlePacker.Pack([new(BundleSources.Package), bundle]))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, name))!);
            File.WriteAllBytes(Path.Combine(folder, name), bytes);
        }
        return bundle.Files;
    }

    /// <summary>
    /// Overwrites both files, so a second call changes the plan or the instrument in place. The
    /// paths say "sounds" outright and must match SoundFiles.Folder, which is the directory created
    /// here.
    /// </summary>
    private void Write(string plan, string ring = "1:1:0.5")
    {
        Directory.CreateDirectory(Path.Combine(folder, SoundFiles.Folder));
        File.WriteAllText(Path.Combine(folder, "sounds/some.json"), plan);
        File.WriteAllText(Path.Combine(folder, "sounds/instruments.json"), $$"""{ "marimba": [{ "partials": "{{ring}}", "volume": "0:1 1:0" }] }""");
    }

    /// <summary>
    /// Throws when no bundle holds a sound, so a folder that was not built fails the test.
    /// </summary>
    private static BundleArchive Open(string folder) =>
        Directory.GetFiles(folder, $"*{ContentFolder.BundleExtension}", SearchOption.AllDirectories).Select(file => new BundleArchive(file))
            .First(archive => archive.Names.Any(name => name.EndsWith(".qoa")));

    private static Stereo Unpack(string name, byte[] file)
    {
        var sound = Sound.Read(name, file)!;
        var decoder = new SoundDecoder(sound);
        decoder.Rewind();
        // A slice holds left and right in turn, hence twice the length, while the decoder counts
        // pairs. The index "at" runs on over the slices.
        var (samples, slice, at) = (new Stereo(sound.Frames), new short[2 * Sound.SliceLength], 0);
        // Next gives 0 at the end. Dividing by 32768 brings a 16-bit sample into the range from -1
        // to just below 1, so 16384 becomes 0.5.
        while (decoder.Next(slice) is var count and > 0)
            for (var i = 0; i < count; i++, at++)
                (samples.Left[at], samples.Right[at]) = (slice[2 * i] / 32768f, slice[2 * i + 1] / 32768f);
        return samples;
    }
}
