namespace Quorvex.Game;

/// <summary>A figure that cheers or slumps on the stage of the result, as high as its node.</summary>
public sealed class StageFigure : Graphic
{
    /// <summary>The clip that it plays, and that of those who hold their weapon with both hands.</summary>
    [Slot] private string m_Motion = "";
    [Slot] private string m_Carrying = "";

    /// <summary>In seconds: three who move alike would look like one.</summary>
    [Slot] private float m_Delay;

    /// <summary>Degrees to the side.</summary>
    [Slot] private float m_Turn;

    /// <summary>The frame that has painted a picture for one of them.</summary>
    private static long paintedIn;

    private FigureFilm? film;
    private double time;

    /// <summary>Chooses who stands here. His pictures are still to be painted.</summary>
    public void Cast(string name, Team team)
    {
        var figure = World.Figures[name];
        var clip = figure.Walk.Name == "carry" && !figure.Has("left-arm") ? m_Carrying : m_Motion;
        film = World.Film(figure, team, clip, m_Turn, m_Delay, (int)(Rectangle.Size.X * Canvas.PageScale));
    }

    /// <summary>Paints one of its pictures; false when all are there.</summary>
    public bool PaintNext() => film?.PaintNext() == true;

    protected override void OnActivated() => time = m_Delay;

    protected override void OnFrame()
    {
        if ((paintedIn != Clock.Frame || film?.At(0) is null) && PaintNext())
            paintedIn = Clock.Frame;
        time += Clock.Delta;
    }

    protected override void Draw(Painter painter, Rect box)
    {
        if (film?.At(time) is { } picture)
            painter.Draw(picture, box, new Rect(0, 0, picture.Width, picture.Height), Color);
    }

    protected override bool Contains(System.Numerics.Vector2 point) => false;
}
