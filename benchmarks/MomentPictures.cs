using Quorvex.Battle;
using Quorvex.Game;
using SkiaSharp;

namespace Quorvex.Benchmarks;

/// <summary>
/// Plays a match and lays pictures of each great moment beside each other: opening, hit, falling cores, end and result.
/// Usage: benchmarks moments [--seed N] [--decks A:B] [--seat N] [--size 720x1280] [--idle] [--at SECONDS,...] [--width 360]
/// Nobody plays with "--idle", which ends in a draw. "--at" takes pictures of the fight alone, "--width" is that of each.
/// "--watch" and "--replay FILE" show what onlookers see.
/// </summary>
internal static class MomentPictures
{
    private const string Output = "artifacts/pictures";
    private const double Frame = 1 / 30.0, Stride = 1 / 12.0;
    private const int Columns = 6, Gap = 4, Foot = 24;

    private static readonly double[] Opening = [.1, .5, .8, 1.1, 1.3, 1.8, 2.3, 2.5, 2.6, 2.7, 3, 3.5];
    private static readonly double[] Hit = [0, .034, .067, .1, .134, .167];
    private static readonly double[] Fall = [.05, .15, .3, .45, .6, .75, .9, 1, 1.1, 1.4, 2, 4];
    private static readonly double[] End = [0, .1, .2, .5, .9, 1.3, 1.7, 1.9, 2, 2.1, 2.3, 2.6, 3, 3.5, 4, 4.5, 5, 6];

    public static void Run(string[] args)
    {
        Directory.CreateDirectory(Output);
        string Value(string name, string otherwise) => Array.IndexOf(args, name) is >= 0 and var at ? args[at + 1] : otherwise;
        var size = Value("--size", "720x1280").Split('x').Select(int.Parse).ToArray();
        Assets.Use(typeof(QXBattle).Assembly);
        var window = new Window("Moments", size[0], size[1], isHidden: true); // the engine closes it
        using var engine = Engine.Open(new EngineOptions { Platform = new() { Profile = "benchmark" }, Clock = new ManualTime() }, window);
        var isPlayed = !args.Contains("--watch") && !args.Contains("--replay");
        BattleTrial.Start(BattleOptions.Read(isPlayed ? ["--play", .. args] : args)!);
        while (BattleSceneView.Instance is not { battleCamera.Enabled: true })
            engine.Step(Frame);

        var battle = QXBattle.Instance!;
        var width = int.Parse(Value("--width", "360"));
        var seat = int.Parse(Value("--seat", "0"));
        if (args.Contains("--idle")) battle.Clock.Computers.Clear();
        else if (!isPlayed) battle.Finished.Clear(); // the trial would leave before the result
        else battle.Clock.Computers.Add(new(battle.Clock.Controls, seat, seat ^ 1, new Decks(ClientBattleContent.Current).Strongest, seat));
        var prefix = $"{Output}/moment-{Value("--seed", "0")}-{seat}";
        var strips = new List<Strip>();
        if (Value("--at", "") is { Length: > 0 } at) strips.Add(new($"{prefix}-fight", width, [.. at.Split(',').Select(double.Parse)]));
        else
        {
            strips.Add(new($"{prefix}-opening", width, Opening));
            battle.Views.Add(new Marks(core => strips.Add(new($"{prefix}-core-{core}", width, Fall)), () => strips.Add(new($"{prefix}-hit", width, Hit))));
        }
        var (isOver, isFight) = (false, args.Contains("--at"));
        while (strips.Count > 0 || !isOver && !isFight)
        {
            engine.Step(isFight || strips.Count == 0 ? Stride : Frame);
            if (!isOver && battle.Sim.State == State.FINISH)
            {
                isOver = true;
                strips.Add(new($"{prefix}-end", width, End));
            }
            foreach (var strip in strips)
                strip.Advance(window);
            strips.RemoveAll(static strip => strip.IsFull);
        }
    }

    /// <summary>Counts the cores that fall, and tells of the first that is hit.</summary>
    private sealed class Marks(Action<int> fallen, Action hit) : IBattleView
    {
        private int cores;
        private bool isHit;

        public void Goal(int scorer, KSQuorvexAI core) => fallen(++cores);

        public void Hit(KSQuorvexAI u)
        {
            if (isHit || u.UnitType != KSGlobalEnum.UNIT_TYPE.CORE) return;
            isHit = true;
            hit();
        }
    }

    /// <summary>Pictures at their ages in seconds, in rows.</summary>
    private sealed class Strip(string name, int width, double[] ages)
    {
        private readonly double since = Clock.Real - Frame;
        private readonly List<SKBitmap> pictures = [];

        public bool IsFull => pictures.Count == ages.Length;

        public void Advance(Window window)
        {
            if (IsFull || Clock.Real - since + Frame / 2 < ages[pictures.Count]) return;
            window.Draw($"{name}.png");
            using var whole = SKBitmap.Decode($"{name}.png");
            pictures.Add(whole.Resize(new SKSizeI(width, width * whole.Height / whole.Width), new SKSamplingOptions(SKCubicResampler.Mitchell)));
            if (IsFull) Save();
        }

        private void Save()
        {
            var (across, down) = (width + Gap, pictures[0].Height + Foot);
            using var sheet = new SKBitmap(across * Math.Min(Columns, ages.Length), down * ((ages.Length + Columns - 1) / Columns));
            using var canvas = new SKCanvas(sheet);
            using var font = new SKFont(SKTypeface.Default, 18);
            using var paint = new SKPaint { Color = SKColors.White };
            for (var i = 0; i < ages.Length; i++)
            {
                var (x, y) = (i % Columns * across, i / Columns * down);
                canvas.DrawBitmap(pictures[i], x, y, SKSamplingOptions.Default);
                canvas.DrawText($"{ages[i]:0.00} s", x + width / 2, y + down - 6, SKTextAlign.Center, font, paint);
                pictures[i].Dispose();
            }
            using var file = File.Create($"{name}.png");
            sheet.Encode(file, SKEncodedImageFormat.Png, 100);
        }
    }
}
