using System.Text;
using Quorvex.Game;

namespace Quorvex.Benchmarks;

/// <summary>
/// Records what is heard of a match of two computers, faster than it would be played, and prints how often the mixer had to turn
/// it down: then the music pumps.
/// Usage: benchmarks sound [--seed N] [--decks A:B] [--out FILE.wav]
/// </summary>
internal static class MatchSound
{
    private const int FramesASecond = 60, Rate = 48000, HeaderSize = 44, Channels = 2, SampleSize = 2;
    private const float OneDecibel = .891f, ThreeDecibels = .708f;

    public static void Run(string[] args)
    {
        var output = Array.IndexOf(args, "--out") is >= 0 and var found ? args[found + 1] : "artifacts/match.wav";
        Assets.Use(typeof(QXBattle).Assembly);
        using var engine = Engine.Headless(new() { Platform = new() { Profile = "benchmark" }, Clock = new ManualTime() });
        engine.Speaker = new(isRecorder: true);
        BattleTrial.Start(BattleOptions.Read(["--watch", .. args])!);
        using var file = new BinaryWriter(File.Create(output));
        file.Write(new byte[HeaderSize]);
        var heard = new float[Channels * Rate / FramesASecond];
        var (frames, overOne, overThree, state) = (0, 0, 0, default(State?));
        while (!engine.IsQuitting)
        {
            engine.Step(1d / FramesASecond);
            if (Speaker.Mixer is not { } mixer)
                continue;
            if (QXBattle.Instance?.Sim.State is { } now && now != state)
                Console.WriteLine($"{(double)frames / FramesASecond,6:0.0} s: {state = now}");
            mixer.Fill(heard);
            frames++;
            if (mixer.Level < OneDecibel) overOne++;
            if (mixer.Level < ThreeDecibels) overThree++;
            foreach (var sample in heard)
                file.Write((short)(sample * short.MaxValue));
        }
        WriteHeader(file);
        Console.WriteLine($"{frames / FramesASecond} s, turned down by over 1 dB {100d * overOne / frames:0.0} % of the time, by over 3 dB {100d * overThree / frames:0.0} %");
    }

    private static void WriteHeader(BinaryWriter file)
    {
        var size = (int)file.BaseStream.Length - HeaderSize;
        file.Seek(0, SeekOrigin.Begin);
        Write("RIFF", size + HeaderSize - 8);
        file.Write(Encoding.ASCII.GetBytes("WAVE"));
        Write("fmt ", 16);
        file.Write((short)1); // plain samples
        file.Write((short)Channels);
        file.Write(Rate);
        file.Write(Rate * Channels * SampleSize);
        file.Write((short)(Channels * SampleSize));
        file.Write((short)(8 * SampleSize));
        Write("data", size);

        void Write(string name, int number)
        {
            file.Write(Encoding.ASCII.GetBytes(name));
            file.Write(number);
        }
    }
}
