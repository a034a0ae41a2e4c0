using System.Text;
using Quorvex;

namespace Engine.Tests;

public sealed class ArtFolderTests
{
    private const string Palette = "<palette><side hex='2F7DF4' ring='3C8CFF'/><side hex='EE3A3F' ring='FF4A48'/>"
        + "<light sun='-.5 .8 -.34' studio='-.5 .6 -.7'/><colour name='wood' hex='B47B45'/></palette>";
    private const string Motion = "<motion><clip name='stand' loop='1'/></motion>";
    private const string Good = "<figure name='Post' height='1' radius='.3' idle='stand'>"
        + "<part name='body'><box colour='wood' size='.4 1 .4'/></part></figure>";

    /// <summary>A mistake is told with its line, costs only the figure that has it, and leaves something to see.</summary>
    [Theory]
    [InlineData("<figure name='Bad' idle='stand'>\n<part name='body'><box colour='gold' size='1'/></part></figure>", 2, "gold")]
    [InlineData("<figure name='Bad' idle='stand'>\n<part name='body'>\n<cone size='1'/></part></figure>", 3, "cone")]
    [InlineData("<figure name='Bad' idle='stand'><part name='body'>\n<box size='1 x 2'/></part></figure>", 2, "'x'")]
    [InlineData("<figure name='Bad' idle='stand'><part name='body'>\n<torus radius='.3'/></part></figure>", 2, "radius")]
    [InlineData("<figure name='Bad' idle='dance'><part name='body'/></figure>", 1, "dance")]
    [InlineData("<figure name='Bad' idle='stand'>\n<part name='arm' on='body'/><part name='body'/></figure>", 2, "body")]
    [InlineData("<figure name='Bad' idle='stand'>\n<part name='body'></figure>", 2, "part")]
    public void A_mistake_in_a_figure_is_told_with_its_line(string figure, int line, string word)
    {
        List<ArtMistake> mistakes = [];
        var figures = Read(mistakes, figure);

        var mistake = Assert.Single(mistakes);
        Assert.Equal(("figures/bad.xml", line), (mistake.File, mistake.Line));
        Assert.Contains(word, mistake.Text, StringComparison.Ordinal);
        Assert.Equal("Post", Assert.Single(figures.All).Name);

        Assert.NotEmpty(figures["Bad"].Meshes.Battle.Indices);
        _ = figures["Bad"];
        Assert.Equal(2, mistakes.Count); // the missing figure is told once
    }

    private static FigureLibrary Read(List<ArtMistake> mistakes, string bad)
    {
        var files = new Dictionary<string, string>
        {
            ["palette.xml"] = Palette,
            ["motion/all.xml"] = Motion,
            ["figures/post.xml"] = Good,
            ["figures/bad.xml"] = bad,
        };
        var art = new ArtFolder(files.Select(file => KeyValuePair.Create(file.Key, Encoding.UTF8.GetBytes(file.Value))), mistakes.Add);
        return new FigureLibrary(art, MeshCache.Open(null));
    }
}
