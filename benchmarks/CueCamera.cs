using System.Numerics;
using Quorvex.Game;
using SkiaSharp;

namespace Quorvex.Benchmarks;

/// <summary>
/// Takes a picture of each thing that flies in a battle, then shows all that it knows of skills and buffs on its units, one
/// after the other. On the sheet each has the number of its record.
/// </summary>
internal sealed class CueCamera(Window window, string output) : IDisposable
{
    private const double Start = 50, Delay = .4;
    private const int Side = 210, Columns = 9, Rows = 8;
    private const float Zoom = 1.4f, Flight = 1.2f;

    private readonly SKBitmap sheet = new(Side * Columns, Side * Rows);
    private readonly HashSet<int> flown = [];
    private Queue<int>? waiting;
    private UnitView? unit;
    private double next = Start;
    private int shown, taken;

    public bool IsDone => waiting is { Count: 0 } && shown == 0;

    /// <param name="now">The battle's time.</param>
    public void Look(double now)
    {
        if (now < Start) LookForProjectiles(QXBattle.Instance!.Sim);
        if (now < next || KSBattleEffect.Instance is not { } effects || BattleSceneView.Instance is not { } scene) return;
        waiting ??= new(effects.Known);
        if (shown != 0 && unit.Live() is { } seen) Take(scene, shown, seen.Node.WorldPosition);
        effects.StopPlayEffectAgent(shown, unit);
        foreach (var last in effects.Node.GetAllBelow<KSAutoDestoryEffect>())
            last.Node.Destroy();
        shown = 0;
        if (waiting.Count == 0) return;
        unit = Someone();
        if (unit is null) return;
        shown = waiting.Dequeue();
        effects.CheckPlayEffectAgent(shown, Cue.FIRST_DO, unit, unit.Node.WorldPosition + new Vector3(.01f, 0, 0));
        next = now + Delay;
    }

    public void Dispose()
    {
        using (var file = File.Create(Path.Combine(output, "cues.png")))
            sheet.Encode(file, SKEncodedImageFormat.Png, 100);
        sheet.Dispose();
    }

    /// <summary>A living one in the middle of the field.</summary>
    private static UnitView? Someone() => QXBattle.Instance!.Sim.Units.AliveAIs
        .Where(one => one.Def.UnitType == KSGlobalEnum.UNIT_TYPE.ARMY)
        .OrderBy(one => Math.Abs(one.Position.x.ToFloat()) + Math.Abs(one.Position.z.ToFloat()))
        .Select(UnitView.Of).FirstOrDefault();

    private void LookForProjectiles(BattleSim sim)
    {
        foreach (var projectile in sim.Scene.Projectiles)
            if (projectile.Tag is ProjectileView view && Vector3.Distance(view.m_ProjectileModelStartPos, view.m_ProjectileModelCurPos) > Flight &&
                flown.Add(projectile.Def.ID))
                Take(BattleSceneView.Instance!, projectile.Def.ID, view.m_ProjectileModelCurPos);
    }

    private void Take(BattleSceneView scene, int id, Vector3 place)
    {
        if (taken == Columns * Rows || !scene.battleCamera.ToScreen(place, out var point)) return;
        var file = Path.Combine(output, "cue.png");
        window.Draw(file);
        using var picture = SKBitmap.Decode(file);
        using var canvas = new SKCanvas(sheet);
        using var font = new SKFont(SKTypeface.Default, 16);
        using var paint = new SKPaint { Color = SKColors.White };
        var to = SKRect.Create(taken % Columns * Side, taken / Columns * Side, Side, Side);
        var size = Side / Zoom;
        canvas.DrawBitmap(picture, SKRect.Create(point.X - size / 2, picture.Height - point.Y - size * .6f, size, size), to, SKSamplingOptions.Default);
        canvas.DrawText($"{id}", to.Left + 4, to.Top + 18, SKTextAlign.Left, font, paint);
        taken++;
    }
}
