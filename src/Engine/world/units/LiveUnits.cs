/*
 * Collects units as they are handed in, then draws them as meshes in two later steps, shadows
 * first and figures second. Both steps walk the same list, and the figure step empties it, so
 * shadows have to be shown before figures. Plain units go through one shader; those with a look,
 * tint or rim wait for a second one, which also handles see-through ghosts.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>Draws every unit as a mesh, every frame.</summary>
internal sealed class LiveUnits(ArtFolder art, FigureMeshStore meshes) : IUnitRenderer
{
    /// <summary>Brings what is drawn before all else in the picture.</summary>
    private static readonly Matrix4x4 ToFront = Matrix4x4.Identity with { M33 = .1f, M43 = -.9f };

    private readonly ShaderProgram figureShader = new(art, "unit", "unit");
    private readonly ShaderProgram lookShader = new(art, "unit", "look");
    private readonly ShaderProgram shadowShader = new(art, "shadow", "shadow");
    private readonly List<UnitState> drawn = [];

    public bool MarksGlow => !IsCutOut;

    /// <summary>The battle mesh is good up to about 100 pixels.</summary>
    public MeshDetail Detail { get; init; } = MeshDetail.Battle;

    /// <summary>The finished picture needs to know where the figure is, not what glows.</summary>
    public bool IsCutOut { get; init; }

    public float InkWidth { get; set; } = 1.3f;
    public Vector3 ToLight { get; init; } = art.Palette.Sun;

    /// <summary>The part of the ground that the marks show.</summary>
    public Vector4 MarkedArea { get; set; } = GroundMarks.Area;

    public void Draw(UnitState unit)
    {
        // Solved here once, because both later steps only read the pose's rows. The list holds the
        // unit itself, not a copy, so a caller that reuses one unit must show it before changing
        // it.
        unit.Pose.Solve(unit);
        drawn.Add(unit);
    }

    public void Prepare(WorldView view)
    {
    }

    public void ShowShadows(GroundMarks? marks)
    {
        // Meshes are not tracked one by one, so the whole ground counts as covered.
        marks?.CoverAll();
        Gpu.Blend(null);
        // Only red and alpha are written; the full mask is restored below for whatever is drawn
        // next.
        Rlgl.ColorMask(true, false, false, true);
        shadowShader.Use();
        shadowShader.Set("toLight", art.Palette.Sun);
        shadowShader.Set("area", MarkedArea);
        foreach (var unit in drawn)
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
        Use(figureShader, view);
        var hasSpecial = false;
        // Special units are only noted here and drawn after all plain ones, so a ghost blends over
        // figures already in the picture.
        foreach (var unit in drawn)
            if (IsSpecial(unit))
                hasSpecial = true;
            else
                ShowFigure(figureShader, unit);
        if (hasSpecial)
            ShowSpecial(view);
        drawn.Clear();
        Gpu.Solid(false);
    }

    public void Dispose()
    {
        figureShader.Dispose();
        lookShader.Dispose();
        shadowShader.Dispose();
    }

    private static bool IsSpecial(UnitState unit) => unit.Look != UnitLook.Plain || unit.Tint.W > 0 || unit.Rim > 0;

    private void Use(ShaderProgram shader, WorldView view)
    {
        shader.Use();
        shader.Set("viewProjection", view.ViewProjection);
        // Clip space is 2 wide, so one pixel is 2 / width: .002 for a view of 1000 pixels.
        shader.Set("pixel", new Vector2(2f / view.Width, 2f / view.Height));
        shader.Set("inkWidth", InkWidth);
        shader.Set("toLight", ToLight);
        shader.Set("eye", view.Eye);
        shader.Set("coverage", IsCutOut ? 1f : 0);
    }

    private void ShowSpecial(WorldView view)
    {
        Use(lookShader, view);
        foreach (var unit in drawn)
        {
            if (!IsSpecial(unit))
                continue;
            var look = art.Palette.Look(unit.Look, unit.Team);
            // Multiplied after the projection, this turns depth z into .1z - .9, so -1 to 1
            // becomes -1 to -.8 and a preview lies in the nearest tenth.
            lookShader.Set("viewProjection", unit.Look == UnitLook.Preview ? view.ViewProjection * ToFront : view.ViewProjection);
            lookShader.Set("tint", unit.Tint);
            lookShader.Set("rim", unit.Rim);
            lookShader.Set("veil", look.Veil);
            lookShader.Set("edge", look.Edge);
            lookShader.Set("ink", look.Ink);
            lookShader.Set("frost", look.Frost);
            lookShader.Set("opacity", look.Opacity);
            if (look.Opacity < 1 && !IsCutOut)
                ShowGhost(unit);
            else
                ShowFigure(lookShader, unit);
        }
    }

    /// <summary>Its nearest surface first, so that a ghost does not shine through itself.</summary>
    private void ShowGhost(UnitState unit)
    {
        // The first pass writes no colour, only depth; the second blends colour over it but leaves
        // alpha alone, since that marks glow. Coverage returns to 0, its value whenever this is
        // reached, because cut-outs never come here.
        lookShader.Set("coverage", 1f);
        Rlgl.ColorMask(false, false, false, false);
        ShowFigure(lookShader, unit);
        Rlgl.ColorMask(true, true, true, false);
        Gpu.Blend(BlendMode.AlphaPremultiply);
        ShowFigure(lookShader, unit);
        Gpu.Blend(null);
        Rlgl.ColorMask(true, true, true, true);
        lookShader.Set("coverage", 0f);
    }

    private void ShowFigure(ShaderProgram shader, UnitState unit)
    {
        shader.Set("pose", unit.Pose.Rows);
        // The team's number is the index, so the palette must list teams in the enum's order.
        shader.Set("team", art.Palette.Teams[(int)unit.Team].Figure);
        shader.Set("flash", unit.Pose.Flash);
        meshes.Get(unit.Figure, Detail).Draw();
    }
}
