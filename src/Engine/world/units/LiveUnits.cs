using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>Draws every unit as a mesh, every frame.</summary>
internal sealed class LiveUnits(ArtFolder art, FigureMeshStore meshes) : IUnitRenderer
{
    private readonly ShaderProgram figureShader = new(art, "unit", "unit");
    private readonly ShaderProgram shadowShader = new(art, "shadow", "shadow");
    private readonly List<UnitState> drawn = [];

    public bool MarksGlow => !IsCutOut;

    /// <summary>The battle mesh is good up to about 100 pixels.</summary>
    public MeshDetail Detail { get; init; } = MeshDetail.Battle;

    /// <summary>The finished picture needs to know where the figure is, not what glows.</summary>
    public bool IsCutOut { get; init; }

    public float InkWidth { get; init; } = 1.3f;
    public Vector3 ToLight { get; init; } = art.Palette.Sun;

    /// <summary>The part of the ground that the marks show.</summary>
    public Vector4 MarkedArea { get; set; } = GroundMarks.Area;

    public void Draw(UnitState unit)
    {
        unit.Pose.Solve(unit);
        drawn.Add(unit);
    }

    public void ShowShadows()
    {
        Gpu.Blend(null);
        Rlgl.ColorMask(true, false, false, true);
        shadowShader.Use();
        shadowShader.Set("toLight", art.Palette.Sun);
        shadowShader.Set("area", MarkedArea);
        foreach (UnitState unit in drawn)
        {
            if (unit.Look == UnitLook.Preview)
                continue;
            shadowShader.Set("pose", unit.Pose.Rows);
            meshes.Get(unit.Figure, MeshDetail.Shadow).Draw();
        }
        Rlgl.ColorMask(true, true, true, true);
    }

    public void ShowFigures(WorldView view)
    {
        Gpu.Solid(true);
        Gpu.Blend(null);
        figureShader.Use();
        figureShader.Set("viewProjection", view.ViewProjection);
        figureShader.Set("pixel", new Vector2(2f / view.Width, 2f / view.Height));
        figureShader.Set("inkWidth", InkWidth);
        figureShader.Set("toLight", ToLight);
        figureShader.Set("eye", view.Eye);
        figureShader.Set("coverage", IsCutOut ? 1f : 0);
        bool hasGhosts = false;
        foreach (UnitState unit in drawn)
        {
            bool isGhost = !IsCutOut && art.Palette.Look(unit.Look, unit.Team).Opacity < 1;
            hasGhosts |= isGhost;
            if (!isGhost)
                ShowFigure(unit);
        }
        if (hasGhosts)
            ShowGhosts();
        drawn.Clear();
        Gpu.Solid(false);
    }

    public void Dispose()
    {
        figureShader.Dispose();
        shadowShader.Dispose();
    }

    /// <summary>Their nearest surface first, so that a ghost does not shine through itself.</summary>
    private void ShowGhosts()
    {
        figureShader.Set("coverage", 1f);
        foreach (UnitState unit in drawn)
        {
            if (art.Palette.Look(unit.Look, unit.Team).Opacity == 1)
                continue;
            Rlgl.ColorMask(false, false, false, false);
            ShowFigure(unit);
            Rlgl.ColorMask(true, true, true, false);
            Gpu.Blend(BlendMode.AlphaPremultiply);
            ShowFigure(unit);
            Gpu.Blend(null);
        }
        Rlgl.ColorMask(true, true, true, true);
    }

    private void ShowFigure(UnitState unit)
    {
        LookColours look = art.Palette.Look(unit.Look, unit.Team);
        figureShader.Set("pose", unit.Pose.Rows);
        figureShader.Set("team", art.Palette.Teams[(int)unit.Team].Figure);
        figureShader.Set("flash", unit.Pose.Flash);
        figureShader.Set("tint", unit.Tint);
        figureShader.Set("rim", unit.Rim);
        figureShader.Set("veil", look.Veil);
        figureShader.Set("edge", look.Edge);
        figureShader.Set("ink", look.Ink);
        figureShader.Set("frost", look.Frost);
        figureShader.Set("opacity", look.Opacity);
        meshes.Get(unit.Figure, Detail).Draw();
    }
}
