/*
 * Plays a silent clip on a headless engine and reads IsPlaying after steps of chosen length, which
 * After joins into a line of yes and no.
 */
using Quorvex;

namespace Engine.Tests;

/// <summary>Without a window a sound takes its time and is not heard.</summary>
public sealed class SoundSourceTests : IDisposable
{
    private readonly Quorvex.Engine engine = Quorvex.Engine.Headless();
    private readonly SoundSource source;
    private readonly Sound second = Sound.Read("second", SoundPacker.Pack(new float[Sound.Rate]))!;

    public SoundSourceTests()
    {
        var node = new Node("Source");
        node.SetParent(null);
        source = node.Add<SoundSource>();
        source.Clip = second;
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void A_clip_plays_for_its_length_of_real_time()
    {
        Assert.False(source.IsPlaying);
        source.Play();
        // Game time stands still, yet the clip goes on: 0.3, 0.6 and 0.9 lie within its one
        // second, 1.2 does not.
        Clock.Scale = 0;
        Assert.Equal("yes yes yes no no", After(0.3, 0.3, 0.3, 0.3, 0.3));
        source.Play();
        source.Stop();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_loop_ends_with_its_round_and_a_clip_with_its_node()
    {
        source.Loop = true;
        source.Play();
        Assert.Equal("yes yes", After(0.7, 0.7));
        // The steps so far add up to 1.4, which is 0.4 into the second round. With Loop off that
        // round still plays out: 0.9 yes, 1.1 no.
        source.Loop = false;
        Assert.Equal("yes no", After(0.5, 0.2));

        source.Play();
        source.Node.Active = false;
        source.Node.Active = true;
        Assert.False(source.IsPlaying);
        source.Play();
        source.Clip = null;
        source.Play();
        Assert.False(source.IsPlaying);
    }

    private string After(params double[] steps) => string.Join(' ', steps.Select(step =>
    {
        engine.Step(step);
        return source.IsPlaying ? "yes" : "no";
    }));
}
