using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

public sealed class AudioTests : IDisposable
{
    private const double Frame = 0.05;

    private readonly Engine engine = Engine.Headless();
    private readonly Node node = new("Audio");
    private readonly KSAudioManager audio;

    public AudioTests()
    {
        node.SetParent(null);
        audio = node.Add<KSAudioManager>();
    }

    public void Dispose() => engine.Dispose();

    private Node Effects => node.Child("SE")!;

    /// <summary>What is to be heard of the music, in tenths.</summary>
    private string Music => string.Join(' ', node.Child("BGM")!.GetAll<SoundSource>().Where(source => source.IsPlaying).Select(source => $"{source.Clip!.Name}:{source.Volume * 10:0}"));

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    public void An_effect_plays_as_often_as_asked(int count, int plays)
    {
        Assert.NotNull(audio.PlaySound(Clip("hit", 0.5), count));
        // Every new play is noticed a frame late.
        Run(0.5 * plays - Frame);
        Assert.Single(Effects.Components);
        Run(Frame * (plays + 2));
        Assert.Empty(Effects.Components);
    }

    [Fact]
    public void The_same_effect_starts_again_only_after_a_moment_of_game_time()
    {
        var (hit, other) = (Clip("hit", 2), Clip("hit", 2));
        Assert.NotNull(audio.PlaySound(hit, 1));
        Assert.NotNull(audio.PlaySound(other, 1));
        Run(0.1);
        Assert.Null(audio.PlaySound(hit, 1));
        Clock.Scale = 0;
        Run(0.5);
        Assert.Null(audio.PlaySound(hit, 1));
        Clock.Scale = 1;
        Run(0.15);
        Assert.NotNull(audio.PlaySound(hit, 1));
        Assert.Null(audio.PlaySound(null, 1));
        audio.skipPlaySound = true;
        Assert.Null(audio.PlaySound(Clip("axe", 1), 1));
    }

    [Fact]
    public void Endless_effects_end_when_stopped_the_last_started_first()
    {
        audio.SEVolume = 0.3f;
        var (fire, wind, lost) = (audio.PlaySound(Clip("loop_fire", 0.2), -1)!, audio.PlaySound(Clip("loop_wind", 0.2), -1)!, audio.PlaySound(Clip("rain", 0.2), -1)!);
        audio.IsSEMute = true;
        Run(3);
        Assert.All([fire, wind, lost], record => Assert.Equal((true, 0.3f, true), (record.m_AudioSource.IsPlaying, record.m_AudioSource.Volume, record.m_AudioSource.Mute)));
        audio.StopSound("loop");
        Assert.Equal([fire.m_AudioSource, lost.m_AudioSource], Effects.Components);
        audio.StopSound(lost);
        audio.StopSound(lost);
        Assert.Equal([fire.m_AudioSource], Effects.Components);
        audio.StopAllSound();
        Assert.Empty(Effects.Components);
    }

    [Fact]
    public void Pieces_of_music_fade_into_one_another_in_real_time()
    {
        var (lobby, battle, result) = (Clip("lobby", 9), Clip("battle", 9), Clip("result", 9));
        Clock.Scale = 0;
        audio.PlayBGM(lobby);
        Assert.Equal("lobby:0", Music);
        Assert.Equal("lobby:7 lobby:10", After(0.5, 0.6));
        // Together they are as loud as one, and a third one takes over from where they are.
        audio.PlayBGM(battle);
        Assert.Equal("lobby:7 battle:7", After(0.5));
        audio.PlayBGM(result);
        Assert.Equal("lobby:5 battle:5 result:5", After(0.25));
        // What is on its way out comes back instead of starting anew.
        audio.PlayBGM(battle);
        Assert.Equal("battle:10", After(1));

        audio.skipPlayBGM = true;
        audio.StopBGM();
        Assert.Equal("battle:10", After(1.5));
        audio.skipPlayBGM = false;
        audio.StopBGM();
        Assert.Equal("", After(1.5));
    }

    [Fact]
    public void Music_steps_back_for_a_great_moment_and_returns()
    {
        audio.PlayBGM(Clip("battle", 9));
        Run(1.5);
        audio.PlaySound(Clip("hit", 1), 1);
        Assert.Equal("battle:10", After(0.5));
        audio.PlaySound(Sound.Read("crown", [.. Packed(1), Sound.SoloMark]), 1);
        Assert.Equal("battle:6 battle:6 battle:10", After(0.2, 0.7, 0.7));
    }

    [Fact]
    public void The_first_manager_stays_the_one_until_it_is_destroyed()
    {
        var second = node.Add<KSAudioManager>();
        Assert.Null(second.PlaySound(Clip("hit", 1), 1));
        second.PlayBGM(Clip("lobby", 1));
        second.Remove();
        Run(Frame);
        Assert.Equal(audio, KSAudioManager.Instance);
        node.Destroy();
        Assert.Null(KSAudioManager.Instance);
    }

    private static Sound Clip(string name, double seconds) => Sound.Read(name, Packed(seconds))!;

    private static byte[] Packed(double seconds) => SoundPacker.Pack(new float[(int)(seconds * Sound.Rate)]);

    private string After(params double[] steps) => string.Join(' ', steps.Select(step =>
    {
        Run(step);
        return Music;
    }));

    private void Run(double seconds)
    {
        for (var left = seconds; left > Frame / 2; left -= Frame)
            engine.Step(Frame);
    }
}
