using System.Text.Json;

namespace Quorvex.Battle;

/// <summary>Makes the battlefield of its file. No battle can do without one, so a mistake ends the reading.</summary>
internal static class StageReader
{
    // Actions name a cell in five bits a side.
    private const int MostCells = 32;

    public static StageDef Read(StageFile file)
    {
        Must(file.Size is [> 0 and <= MostCells, > 0 and <= MostCells], "size", $"is columns and rows, up to {MostCells} each");
        var (width, height) = (file.Size[0], file.Size[1]);
        Must(file.River.Length <= height && file.River.All(row => row.Length == width), "river", $"has {width} letters a row");
        Must(file.Closed.Length == 3, "closed", "has a list of rectangles for 0, 1 and 2 goals");
        Must(file.Closed.SelectMany(area => area).All(rect => rect is [>= 0, >= 0, < MostCells, < MostCells]), "closed", "has rectangles [left, low, right, high]");
        Must(file.MagicStarts.Length == 2 && file.MagicStarts.All(point => point.Length == 2), "magicStarts", "has a point [x, z] for each side");
        return new()
        {
            Width = (byte)width,
            Height = (byte)height,
            River =
            [
                .. from row in Enumerable.Range(0, file.River.Length)
                   from x in Enumerable.Range(0, width)
                   where file.River[row][x] == '~'
                   select new Byte2((byte)x, (byte)((height - file.River.Length) / 2 + row)),
            ],
            ClosedAreas = [.. file.Closed.Select(area => area.Select(
                rect => new CellRect(new((byte)rect[0], (byte)rect[1]), new((byte)rect[2], (byte)rect[3]))).ToArray())],
            MagicStarts = [.. file.MagicStarts.Select(ContentJson.Point)],
        };
    }

    private static void Must(bool isFine, string key, string otherwise)
    {
        if (!isFine) throw new JsonException($"\"{key}\" {otherwise}", $"$.{key}", null, null);
    }
}
