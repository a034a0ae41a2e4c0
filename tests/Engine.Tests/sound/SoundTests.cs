/*
 * Packs generated sine tones, reads them back as sounds and checks what the mixer writes, often
 * against the same tone computed anew. The output is interleaved: frame i has its left sample at 2
 * * i and its right one at 2 * i + 1. Comparisons with a tone allow a small difference, while
 * silence after the end has to be exactly 0.
 */
using Quorvex;

namespace Engine.Tests;

/// <summary>What comes out of the mixer, without a sound card.</summary>
public sealed class SoundTests
{
    private readonly Mixer mixer = new();

    [Fact]
    public void A_packed_sound_comes_out_as_it_went_in()
    {
        var (left, right) = (Tone(440, 0.5f, 12_345), Tone(1234, 0.3f, 12_345));
        mixer.Play(Sound.Read("both", SoundPacker.Pack(left, right))!, 1, false);
        mixer.Play(Sound.Read("one", SoundPacker.Pack(Tone(90, 0.1f, 9_000)))!, 0.5f, false);
        var heard = Fill(15_000);
        for (var i = 0; i < left.Length; i++)
        {
            // The mono sound reaches both sides at half volume, and only for its first 9,000
            // frames; after that the stereo tone is alone.
            var low = i < 9_000 ? 0.5f * Tone(90, 0.1f, i + 1)[i] : 0;
            Assert.Equal(left[i] + low, heard[2 * i], 0.01f);
            Assert.Equal(right[i] + low, heard[2 * i + 1], 0.01f);
        }
        Assert.All(heard[(2 * left.Length)..], sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void No_take_is_played_twice_in_a_row()
    {
        int[] lengths = [1000, 2000, 3000];
        // Packed sounds joined end to end are read as the takes of one sound.
        var hit = Sound.Read("hit", [.. lengths.SelectMany(length => SoundPacker.Pack(Tone(440, 0.5f, length)))])!;
        var played = Enumerable.Range(0, 100).Select(_ => hit.NextTake()).ToList();
        Assert.All(played.Zip(played.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal(lengths, played.Distinct().Select(take => take.Frames).Order());
        // Each begins where it stands in the file.
        mixer.Play(played.First(take => take.Frames == 3000), 1, false);
        var heard = Fill(3000);
        // Frame 2900 exists only in the longest take, so a wrong start within the joined file
        // would show here.
        Assert.Equal(Tone(440, 0.5f, 3000)[2900], heard[2 * 2900], 0.01f);
    }

    [Fact]
    public void What_is_at_a_side_is_as_loud_as_in_the_middle()
    {
        mixer.Play(Sound.Read("left", SoundPacker.Pack(Tone(100, 0.5f, 1000)))!, 1, false, pan: -0.4f);
        var heard = Fill(1000);
        // In the middle both sides get the plain tone, a power of 2 * middle * middle. Panning
        // shifts power between the sides but must keep the sum.
        var (left, right, middle) = (heard[2 * 100], heard[2 * 100 + 1], Tone(100, 0.5f, 1000)[100]);
        Assert.True(left > 1.5f * right);
        Assert.Equal(2 * middle * middle, left * left + right * right, 0.02f);
    }

    [Fact]
    public void Loops_switches_and_ends_do_not_click()
    {
        // 100 whole waves: where the next round begins the wave goes on.
        var voice = mixer.Play(Sound.Read("wave", SoundPacker.Pack(Tone(100, 0.5f, Sound.Rate)))!, 1, true);
        // The 77 frames past two rounds put the change of volume inside a round, not at its start.
        float[] heard = [.. Fill(2 * Sound.Rate + 77)];
        voice.Volume = 0.2f;
        heard = [.. heard, .. Fill(2000)];
        voice.IsStopping = true;
        heard = [.. heard, .. Fill(2000)];
        for (var i = 2; i < heard.Length; i += 2)
            Assert.True(MathF.Abs(heard[i] - heard[i - 2]) < 0.015f, $"a jump at {i / 2}");
        Assert.Equal(0, heard[^1]);
    }

    [Fact]
    public void Many_loud_sounds_do_not_clip()
    {
        var loud = Sound.Read("loud", SoundPacker.Pack(Tone(200, 0.9f, Sound.Rate)))!;
        // Added up plainly, twenty tones of 0.9 would peak at 18.
        for (var i = 0; i < 20; i++)
            mixer.Play(loud, 1, false);
        Assert.All(Fill(Sound.Rate), sample => Assert.InRange(sample, -1, 1));
    }

    [Fact]
    public void Damaged_files_are_refused_before_they_play()
    {
        var file = SoundPacker.Pack(Tone(440, 0.5f, 12_345));
        Assert.NotNull(Sound.Read("whole", file));
        Assert.Null(Sound.Read("short", file[..^8]));
        Assert.Null(Sound.Read("empty", []));
        // An offset gets a fresh copy of the file, so a single flipped bit has to be enough for
        // the refusal.
        foreach (var at in new[] { 0, 4, 8, 9, 12, 14, 8 + 8 + 16 + 256 * 8 })
        {
            var damaged = file.ToArray();
            damaged[at] ^= 0x40;
            Assert.Null(Sound.Read($"changed at {at}", damaged));
        }
    }

    private static float[] Tone(double pitch, float volume, int length)
    {
        var samples = new float[length];
        for (var i = 0; i < length; i++)
            samples[i] = volume * (float)Math.Sin(i * pitch * Math.Tau / Sound.Rate);
        return samples;
    }

    private float[] Fill(int frames)
    {
        // For 3,000 frames this makes six pieces of 479 and a last one of 126, which Math.Min
        // keeps within the array.
        var stereo = new float[2 * frames];
        // In uneven pieces, as a sound card asks.
        for (var at = 0; at < stereo.Length; at += 2 * 479)
            mixer.Fill(stereo.AsSpan(at, Math.Min(2 * 479, stereo.Length - at)));
        return stereo;
    }
}
