using System.Diagnostics;

namespace Quorvex;

/// <summary>Finds out whether this machine draws meshes fast enough.</summary>
internal static class GraphicsSpeed
{
    private const int Units = 5;

    /// <summary>For the units above. Graphics cards stay far below it, processors far above.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromMilliseconds(2);

    /// <summary>Far slower than the limit: one more try would change nothing.</summary>
    private const int Hopeless = 3;

    /// <summary>In steps of a few milliseconds; the last one brings the result.</summary>
    public static IEnumerable<UnitDrawing?> Choose(ArtFolder art, FigureLibrary figures, int width, int height)
    {
        if (figures.All.FirstOrDefault() is not { } figure)
        {
            yield return UnitDrawing.Sprites;
            yield break;
        }
        var view = WorldView.LookAt(new(0, 52, -42), default, 32, width, height);
        using var meshes = new FigureMeshStore();
        using var units = new LiveUnits(art, meshes);
        using var picture = new RenderTarget(width, height, samples: 4);
        var best = TimeSpan.MaxValue;
        for (var round = 0; round < 4 && best > Limit && (round < 2 || best < Limit * Hopeless); round++)
        {
            yield return null; // the first round also compiles and uploads
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Units; i++)
                units.Draw(new UnitState { Figure = figure, Clip = figure.Idle, Place = new(i * 3 - 6, 0, -4) });
            picture.Begin();
            Gpu.Begin();
            units.ShowFigures(view);
            Gpu.End();
            picture.End();
            Gl.Finish();
            var taken = Stopwatch.GetElapsedTime(start);
            best = taken < best ? taken : best;
        }
        yield return best > Limit ? UnitDrawing.Sprites : UnitDrawing.Meshes;
    }
}
