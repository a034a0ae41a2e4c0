using System.Numerics;
using Quorvex.Game;
using SkiaSharp;

namespace Quorvex.Benchmarks;

/// <summary>
/// Takes a picture of each skill and buff a moment after it is first seen, and puts them on sheets: the number is that of
/// the record.
/// </summary>
internal sealed class CueCamera(Window window, string output) : IBattleView, IDisposable
{
    private const float Delay = .35f;
    private const int Side = 180, Columns = 6, Rows = 7;

    private readonly HashSet<int> seen = [];
    private readonly Queue<(int Id, Vector3 Place, double Time)> waiting = new();
    private readonly SKBitmap sheet = new(Side * Columns, Side * Rows);
    private int taken;

    public void Look(double now)
    {
        if (!waiting.TryPeek(out var next) || now < next.Time || BattleSceneView.Instance is not { } scene) return;
        waiting.Dequeue();
        if (!scene.battleCamera.ToScreen(next.Place, out var point)) return;
        var file = Path.Combine(output, "cue.png");
        window.Draw(file);
        using var picture = SKBitmap.Decode(file);
        using var canvas = new SKCanvas(sheet);
        using var font = new SKFont(SKTypeface.Default, 16);
        using var paint = new SKPaint { Color = SKColors.White };
        var at = taken % (Columns * Rows);
        var to = SKRect.Create(at % Columns * Side, at / Columns * Side, Side, Side);
        var (x, y) = (point.X, picture.Height - point.Y);
        canvas.DrawBitmap(picture, SKRect.Create(x - Side / 2f, y - Side * .6f, Side, Side), to);
        canvas.DrawText($"{next.Id}", to.Left + 4, to.Top + 18, font, paint);
        if (++taken % (Columns * Rows) == 0) Save();
    }

    public void Dispose()
    {
        if (taken % (Columns * Rows) != 0) Save();
        sheet.Dispose();
    }

    private void Save()
    {
        using var file = File.Create(Path.Combine(output, $"cues-{(taken - 1) / (Columns * Rows) + 1}.png"));
        sheet.Encode(file, SKEncodedImageFormat.Png, 100);
        sheet.Erase(SKColors.Black);
    }

    void IBattleView.SkillCue(int skill, KSQuorvexAI? u, FVector3 at) => Take(skill, at);
    void IBattleView.BuffCue(int buff, KSQuorvexAI u, Cue moment) => Take(buff, u.Position);

    private void Take(int id, FVector3 at)
    {
        if (KSBattleEffect.Instance?.Knows(id) == true && seen.Add(id))
            waiting.Enqueue((id, at.ToVector3(), QXBattle.Instance!.Sim.AccTime.ToFloat() + Delay));
    }
}
