/*
 * Works out one matrix for each part of a unit and lays it out for the shaders. Solve builds the
 * matrix of the whole figure from place, facing, size and reaction, then hangs each part on its
 * parent. Rows, Flash and Apply give what the last Solve left, so Facing and Place must be set
 * before it. Vectors are rows here: in a product the leftmost matrix acts first.
 */
using System.Numerics;

namespace Quorvex;

/// <summary>Where every part of a unit is at this moment.</summary>
internal sealed class Pose
{
    /// <summary>Degrees by which a head tilts up when it looks at the viewer.</summary>
    private const float GazeTilt = 13;

    /// <summary>
    /// Reused for every Solve; entries from partCount on may be left from a figure with more parts.
    /// </summary>
    private readonly Matrix4x4[] places = new Matrix4x4[FigureModel.MostParts];
    private readonly Vector4[] rows = new Vector4[FigureModel.MostParts * 3];
    private int partCount;

    /// <summary>Three rows for each part, as the shaders take them.</summary>
    public Span<Vector4> Rows => rows.AsSpan(0, partCount * 3);

    /// <summary>Share of white.</summary>
    public float Flash { get; private set; }

    public void Solve(UnitState unit)
    {
        var parts = unit.Figure.Parts;
        partCount = parts.Length;
        var whole = Whole(unit);
        // Nothing while the unit faces +z, the full -13 degrees at a facing of 180, and -6.5 at
        // 120, where the cosine is -.5.
        var gaze = -GazeTilt * MathF.Max(0, -MathF.Cos(float.DegreesToRadians(unit.Facing)));
        for (var i = 0; i < parts.Length; i++)
        {
            var part = parts[i];
            // The parent has a lower index, so its matrix is already that of this moment.
            var parent = part.Parent < 0 ? whole : places[part.Parent];
            places[i] = Local(unit.Clip.Track(part.Name), unit.Time, unit.Clip.IsLoop, part.Pivot, part.Name == "head" ? gaze : 0)
                * parent;
            WriteRows(i);
        }
    }

    public Vector3 Apply(int part, Vector3 point) => Vector3.Transform(point, places[part]);

    /// <summary>The figure on the field, with what its reaction adds.</summary>
    private Matrix4x4 Whole(UnitState unit)
    {
        var figure = unit.Figure;
        var reaction = Matrix4x4.Identity;
        // Cleared first, or the white of a reaction that has ended would stay.
        Flash = 0;
        if (unit.Reaction?.Whole is { } track)
        {
            reaction = Local(track, unit.ReactionTime, false, Vector3.Zero, 0);
            Flash = track.At(MotionChannel.Flash, unit.ReactionTime, false);
        }
        // The reaction acts before hover, scale and turn, so its moves are in the figure's units
        // and follow its facing. A hover of .6 at scale .5 and size 1 lifts it by .3.
        return reaction * Matrix4x4.CreateTranslation(0, figure.Hover, 0) * Matrix4x4.CreateScale(figure.Scale * unit.Size)
            * Matrix4x4.CreateRotationY(float.DegreesToRadians(unit.Facing)) * Matrix4x4.CreateTranslation(unit.Place);
    }

    private static Matrix4x4 Local(MotionTrack? track, float time, bool isLoop, Vector3 pivot, float tilt)
    {
        if (track is null)
            return tilt == 0 ? Matrix4x4.Identity : Matrix4x4.CreateRotationX(float.DegreesToRadians(tilt), pivot);
        float At(MotionChannel channel, float otherwise) => track.At(channel, time, isLoop, otherwise);

        var move = new Vector3(At(MotionChannel.MoveX, 0), At(MotionChannel.MoveY, 0), At(MotionChannel.MoveZ, 0));
        // Stretching keeps the volume: at 1.44 the part is 1.44 times as high and 1 / 1.2 as wide
        // and deep. Stretch must stay above 0, since its root divides.
        float stretch = At(MotionChannel.Stretch, 1), size = At(MotionChannel.Size, 1), width = size / MathF.Sqrt(stretch);
        // Scale and turns happen about the pivot, hence the shift there and back. Turns go x, z,
        // y; another order would change clips that use more than one.
        return Matrix4x4.CreateTranslation(-pivot) * Matrix4x4.CreateScale(width, size * stretch, width)
            * Matrix4x4.CreateRotationX(float.DegreesToRadians(At(MotionChannel.TurnX, 0) + tilt))
            * Matrix4x4.CreateRotationZ(float.DegreesToRadians(At(MotionChannel.TurnZ, 0)))
            * Matrix4x4.CreateRotationY(float.DegreesToRadians(At(MotionChannel.TurnY, 0)))
            * Matrix4x4.CreateTranslation(pivot + move);
    }

    private void WriteRows(int part)
    {
        var m = places[part];
        // Each row holds a column of the matrix with the shift last, so its dot product with (x,
        // y, z, 1) gives one coordinate. The fourth column is always 0, 0, 0, 1 and is left out.
        rows[part * 3] = new(m.M11, m.M21, m.M31, m.M41);
        rows[part * 3 + 1] = new(m.M12, m.M22, m.M32, m.M42);
        rows[part * 3 + 2] = new(m.M13, m.M23, m.M33, m.M43);
    }
}
