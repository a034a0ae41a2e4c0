/*
 * Checks how texts are filled in, split by tags, laid out in rows and matched with fonts. The
 * layout tests share one HouseArt and compare rows, size or a cut, while the tag tests go through
 * Spans, which turns what Markup.Read gives into one line to compare. Tests that reorder the
 * fallback fonts or watch memory make a HouseArt of their own, so that the shared one stays as it
 * is.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Quorvex;
using SkiaSharp;

namespace Engine.Tests;

public class TextTests
{
    private static readonly HouseArt House = new();
    private static readonly TextStyle Plain = new() { Size = 30, Wrap = true };

    /// <summary>
    /// The arguments are 3 and null. A null fills its place with nothing, doubled braces become
    /// single ones, and a place with no argument, no number or no end stays as it was written.
    /// </summary>
    [Theory]
    [InlineData("{0} of {1}", "3 of ")]
    [InlineData("{0:#,#} {{0}} {7} {x} {0:", "3 {0} {7} {x} {0:")]
    [InlineData("}{", "}{")]
    public void Formats_are_filled_and_never_throw(string format, string expected) => Assert.Equal(expected, Text.Format(format, 3, null));

    /// <summary>
    /// Tag names may have capitals, and closing a colour also ends a size opened inside it: in the
    /// second row the "b" is white and of size 30 again. A tag left open lasts to the end, and
    /// unknown tags, icons or colours stay in the text.
    /// </summary>
    [Theory]
    [InlineData("<color=#FF0000>a</color>b", "a#FF0000 b")]
    [InlineData("<Color=green><size=46>a</color>b", "a#239A3E@46 b")]
    [InlineData("<color=red>open", "open#DE3350")]
    [InlineData("1<sprite=0><sprite name=sand><sprite=clock>", "1 [icons/gold] [icons/hourglass] [icons/clock]")]
    [InlineData("<color={0}>a</color> < 3 <nope> <sprite=99>", "<color={0}>a</color> < 3 <nope> <sprite=99>")]
    [InlineData("<link=https://a.b>news</link>.", "news(https://a.b) .")]
    public void Tags_split_a_text(string text, string expected) => Assert.Equal(expected, Spans(text, Plain));

    [Fact]
    public void A_players_name_brings_no_tags()
    {
        Assert.Equal("<size=99>Ann joined#DE3350", Spans($"<color=red>{Text.Escape("<size=99>Ann")} joined", Plain));
        Assert.Equal("<size=99>Ann", Spans("<size=99>Ann", Plain with { Markup = false }));
    }

    [Theory]
    [InlineData("Unlock", 400, 50, 1, false)]
    [InlineData("Unlock the chest with a key", 220, 90, 2, false)]
    [InlineData("Unlock the chest with a key, or with two", 220, 90, 2, true)]
    [InlineData("نلتقي الليلة في المعركة", 220, 90, 2, false)]
    [InlineData("Zwei\nZeilen", 400, 90, 2, false)]
    public void Texts_fit_their_room(string text, float width, float height, int rows, bool cut)
    {
        var layout = House.Text.Lay(text, Plain, new(width, height));
        Assert.Equal((rows, cut), (layout.LineCount, layout.IsCut));
        Assert.InRange(layout.Size.X, 1, width + 1);
        Assert.InRange(layout.Size.Y, 1, height);
    }

    [Theory]
    [InlineData("This box is better. Something inside is moving.", 640)]
    [InlineData("这个盒子更好这个盒子更好这个盒子更好这个盒", 600)]
    public void No_word_stands_alone_in_the_last_row(string text, float width)
    {
        var layout = House.Text.Lay(text, Plain, new(width, 200));
        Assert.Equal((2, false), (layout.LineCount, layout.IsCut));
        // A first row filled to the brim would be wider than 0.85 of the room. For a width of 640
        // this asks for 320 to 544, so words have to move down.
        Assert.InRange(layout.Size.X, width * 0.5f, width * 0.85f);
    }

    [Fact]
    public void A_label_that_is_a_little_too_wide_shrinks_and_a_far_too_wide_one_is_cut()
    {
        var style = new TextStyle { Font = "display", Size = 42 };
        var wide = House.Text.Lay("Freischalten", style, new(float.PositiveInfinity));
        var shrunk = House.Text.Lay("Freischalten", style, new(wide.Size.X * 0.9f, 60));
        var cut = House.Text.Lay("Freischalten", style, new(wide.Size.X * 0.6f, 60));
        Assert.True(!shrunk.IsCut && shrunk.Size.X <= wide.Size.X * 0.9f && shrunk.Size.Y > wide.Size.Y * 0.84f);
        Assert.True(cut.IsCut && cut.Size.X <= wide.Size.X * 0.6f);
    }

    [Fact]
    public void Texts_that_are_shown_no_more_leave_no_memory_behind()
    {
        var text = new HouseArt().Text;
        var gone = Lay(0);
        // Both texts and sizes vary, 1500 texts and the sizes 20 to 34, so whatever keeps recent
        // ones has to let go of the first.
        for (var i = 1; i < 1500; i++)
            Lay(i);
        GC.Collect();
        Assert.All(gone, reference => Assert.False(reference.IsAlive));

        // Without a stack frame of its own, the method's temporary references could live on in the
        // test and keep the objects from being collected.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference[] Lay(int number) =>
            [new(text.Lay($"{number}", Plain, new(100, 100))), new(text.Digits("0", Plain with { Size = 20 + number / 100 }))];
    }

    [Fact]
    public void The_first_fallback_font_that_has_a_letter_draws_it()
    {
        var house = new HouseArt();
        var fonts = house.Fonts.Fallback;
        Assert.Equal("Noto Sans CJK SC", house.Fonts.Match('直')?.FamilyName);
        // True comes first here and the sort is stable, so the other fonts keep their order. The
        // next match must follow the new order although the same letter was asked for before.
        house.Fonts.Fallback = [.. fonts.OrderByDescending(font => font.Name.EndsWith("ja_jp", StringComparison.Ordinal))];
        Assert.Equal("Noto Sans CJK JP", house.Fonts.Match('直')?.FamilyName);
        Assert.Null(house.Fonts.Match(0xE123));
    }

    [Fact]
    public void A_missing_font_is_told_once_and_another_takes_its_place()
    {
        var warnings = new List<string>();
        var fonts = new Fonts(
            House.Theme, name => name.StartsWith("Quicksand", StringComparison.Ordinal) ? null : SKData.Create(SystemFonts.Find(name)!), warnings.Add);
        Assert.Equal("Manrope", fonts.Face("display").FamilyName);
        fonts.Face("display");
        Assert.Equal("there is no font \"Quicksand-Bold\"; another takes its place", Assert.Single(warnings));
    }

    [Fact]
    public void Points_find_links_and_letters()
    {
        // Without its tags the text has 12 letters, with "news" from 4 to 8: the middle falls in
        // the link, X = 3 in "See", and a point beyond the end gives 12, the place after the last
        // letter.
        var layout = House.Text.Lay("See <link=a>news</link> now", Plain, new(900));
        var middle = layout.Size / 2;
        Assert.Equal("a", layout.LinkAt(middle));
        Assert.Null(layout.LinkAt(middle with { X = 3 }));
        Assert.Equal(0, layout.LetterAt(new(1, middle.Y)));
        Assert.Equal(12, layout.LetterAt(new(900, middle.Y)));
        Assert.Equal(layout.Caret(4).Foot.X, House.Text.Lay("See ", Plain, new(900)).Caret(4).Foot.X, 1f);
    }

    [Fact]
    public void Digits_take_as_much_room_as_the_number_written_out()
    {
        var style = new TextStyle { Font = "display", Size = 42, Contour = 1 };
        Assert.Equal(House.Text.Lay("12,480", style, new(900)).Size.X, House.Text.Digits("12,480", style)!.Measure("12,480"), 6f);
        Assert.Null(House.Text.Digits("1k", style));
    }

    private static string Spans(string text, TextStyle style) => string.Join(" ", Markup.Read(text, style, House.Theme, House.Art.FindIcon).Select(span =>
        (span.Icon is null ? span.Text : $"[{span.Icon}]") +
        (span.Colour == Color.White ? "" : span.Colour) +
        (span.Size == 30 ? "" : $"@{span.Size}") +
        (span.Link is null ? "" : $"({span.Link})")));
}
