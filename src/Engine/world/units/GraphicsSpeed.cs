using System.Diagnostics;

namespace Quorvex;

/// <summary>Finds out whether this machine draws meshes fast enough.</summary>
internal static class GraphicsSpeed
{
    private const int Units = 20;

    /// <summary>For the units above. Graphics cards stay far below it, processors far above.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromMilliseconds(3);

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
        WorldView view = WorldView.LookAt(new(0, 52, -42), default, 32, width, height);
        using FigureMeshStore meshes = new();
        using LiveUnits units = new(art, meshes);
        using RenderTarget picture = new(width, height, samples: 4);
        TimeSpan best = TimeSpan.MaxValue;
        for (int round = 0; round < 4 && best > Limit && (round < 2 || best < Limit * Hopeless); round++)
        {
            yield return null; // the first round also compiles and uploads
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < Units; i++)
                units.Draw(new UnitState { Figure = figure, Clip = figure.Idle, Place = new(i % 5 * 3 - 6, 0, i / 5 * 4 - 6) });
            picture.Begin();
            Gpu.Begin();
            units.ShowFigures(view);
            Gpu.End();
            picture.End();
            Gl.Finish();
            TimeSpan taken = Stopwatch.GetElapsedTime(start);
            best = taken < best ? taken : best;
        }
        yield return best > Limit ? UnitDrawing.Sprites : UnitDrawing.Meshes;
    }
}
