namespace Quorvex;

interface IUnitRenderer : IDisposable
{
    /// The one call for a unit. It shows when the frame is put together, in the order of the calls: far units first.
    void Draw(UnitState unit);

    /// Whether the picture's alpha tells what glows. Without that there is no bloom.
    bool MarksGlow { get; }

    /// Into the ground marks.
    void ShowShadows();

    /// Into the picture; then the frame's units are forgotten.
    void ShowFigures(WorldView view);
}
