namespace Quorvex.Game;

/// <summary>How a window gets on with the one below it. Set in its template.</summary>
public enum WindowStyles
{
    /// <summary>Stands over the blurred page and takes the place of another such window.</summary>
    Overlay = 0,

    /// <summary>A page of its own: only another page hides it.</summary>
    FullScreen = 1,

    /// <summary>Leaves the window below as it is: for popups that point at something.</summary>
    SubMenu = 2,

    /// <summary>In front of all others, and not counted among them.</summary>
    AlwaysTop = 3,

    /// <summary>Never sent away by another window, for flows that take "not shown" as "closed by the player".</summary>
    Master = 4,
}
