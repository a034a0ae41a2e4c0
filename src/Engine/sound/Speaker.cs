using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvex;

/// <summary>The sound card. It opens in the background when the first sound is played; without one the program is silent.</summary>
/// <param name="isRecorder">Nothing is heard, and somebody else asks the mixer.</param>
internal sealed unsafe class Speaker(bool isRecorder = false) : IDisposable
{
    /// <summary>To this raylib turns down both ears of whatever stands in the middle.</summary>
    private const float MiddleLevel = 0.6875f;

    /// <summary>7 dB: recordings leave room for many at once, and alone they would be soft beside other programs.</summary>
    private const float Gain = 2.24f;

    private Task<AudioStream?>? opening;

    /// <summary>What the sound card's thread asks for samples.</summary>
    public static Mixer? Mixer { get; private set; }

    public Voice Play(Sound sound, float volume, bool isLooping, float pan = 0)
    {
        Mixer ??= new() { Gain = Gain };
        if (!isRecorder)
            opening ??= Task.Run(Open);
        return Mixer.Play(sound, volume, isLooping, pan);
    }

    public void Dispose()
    {
        if (opening?.Result is { } stream)
        {
            Raylib.UnloadAudioStream(stream);
            Raylib.CloseAudioDevice();
        }
        (opening, Mixer) = (null, null);
    }

    private static AudioStream? Open()
    {
        AlsaMessages.Silence();
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!Raylib.IsAudioDeviceReady())
        {
            Log.Warning("no sound card can be opened; the program stays silent");
            return null;
        }
        var stream = Raylib.LoadAudioStream(Sound.Rate, 32, 2);
        Raylib.SetAudioStreamVolume(stream, 1 / MiddleLevel);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        return stream;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* samples, uint frames) => Mixer?.Fill(new Span<float>(samples, 2 * (int)frames));
}
