using SkiaSharp;

namespace Quorvex;

/// <summary>A drawing as data: flat shapes from back to front. <see cref="HousePainter"/> gives them the house's look.</summary>
internal sealed class Drawing(SKRect frame, bool cut, bool sliced, IReadOnlyList<IReadOnlyList<Shape>> groups)
{
    private const float LeastBlur = .008f;

    public SKRect Frame => frame;

    /// <summary>What sticks out of the frame is cut off; else shadows and glows may reach beyond it.</summary>
    public bool Cut => cut;

    /// <summary>In a box of another shape it is not stretched: its middle fills the box, and what is too much is cut off.</summary>
    public bool Sliced => sliced;

    /// <summary>Nothing in it has an edge, so a small picture of it can be enlarged.</summary>
    public bool IsSoft { get; } = groups.All(group => group.All(shape => shape.IsBare && shape.Blur > frame.Width * LeastBlur));

    /// <summary>The shapes in drawing order; those of one group share a contour.</summary>
    public IReadOnlyList<IReadOnlyList<Shape>> Groups => groups;

    public Shape? Find(string id)
    {
        foreach (var group in groups)
            foreach (var shape in group)
                if (shape.Id == id)
                    return shape;
        return null;
    }
}
