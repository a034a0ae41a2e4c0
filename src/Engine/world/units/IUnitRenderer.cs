namespace Quorvex;

internal interface IUnitRenderer : IDisposable
{
    /// <summary>
    /// The one call for a unit. It shows when the frame is put together, in the order of the calls: far units first.
    /// </summary>
    void Draw(UnitState unit);

    /// <summary>Whether the picture's alpha tells what glows. Without that there is no bloom.</summary>
    bool MarksGlow { get; }

    /// <summary>After the last unit, while nothing is being drawn yet.</summary>
    void Prepare(WorldView view);

    /// <summary>Into the ground marks, which also learn what ground is covered.</summary>
    void ShowShadows(GroundMarks? marks);

    /// <summary>Into the picture. What is drawn as meshes is forgotten then, pictures may be shown once for each part of the screen.</summary>
    void ShowFigures(WorldView view);
}
