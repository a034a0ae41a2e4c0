namespace Quorvex;

internal interface IUnitRenderer : IDisposable
{
    /// <summary>
    /// <summary>
    /// <summary>
    /// <summary>
    /// <summary>
    /// <summary>
    /// The one call for a unit. It shows when the frame is put together, in the order of the calls: far units first.
    /// &amp;amp;amp;amp;lt;/summary&amp;amp;amp;amp;gt;
    /// &amp;amp;amp;lt;/summary&amp;amp;amp;gt;
    /// &amp;amp;lt;/summary&amp;amp;gt;
    /// &amp;lt;/summary&amp;gt;
    /// &lt;/summary&gt;
    /// </summary>
    void Draw(UnitState unit);

    /// <summary>Whether the picture's alpha tells what glows. Without that there is no bloom.</summary>
    bool MarksGlow { get; }

    /// <summary>After the last unit, while nothing is being drawn yet.</summary>
    void Prepare();

    /// <summary>Into the ground marks.</summary>
    void ShowShadows();

    /// <summary>Into the picture; then the frame's units are forgotten.</summary>
    void ShowFigures(WorldView view);
}
