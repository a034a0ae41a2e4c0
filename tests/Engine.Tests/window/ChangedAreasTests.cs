/*
 * Checks which areas of a window have to be drawn again from one frame to the next. Show plays a
 * whole frame and returns them; as the fields carry over from call to call, a result depends on
 * the Show before it.
 */
using System.Numerics;
using Quorvex;

namespace Engine.Tests;

public class ChangedAreasTests
{
    private readonly Texture texture = new(8, 8);
    private readonly DrawList list = new();
    private readonly ChangedAreas areas = new();

    [Fact]
    public void A_thing_that_moves_changes_the_place_it_left_and_the_one_it_took()
    {
        Assert.Equal([new Rect(0, 0, 600, 600)], Show(10, 500));
        Assert.Empty(Show(10, 500));
        var changed = Show(300, 500);
        Assert.True(Sees(changed, 15) && Sees(changed, 305) && !Sees(changed, 505));
    }

    [Fact]
    public void New_pixels_change_what_shows_them_unless_it_is_hidden()
    {
        Show(10);
        texture[0, 0] = Color.White;
        Assert.True(Sees(Show(10), 15));
        Assert.True(Sees(Show(-500), 15)); // gone
        Show(-500, hidden: 100);
        texture[0, 0] = Color.Black;
        // The hidden thing moves and gets new pixels, but it lies behind the cover, and the other
        // one is outside the window.
        Assert.Empty(Show(-500, hidden: 300));
    }

    private static bool Sees(List<Rect> areas, float x) => areas.Exists(area => area.Contains(new(x, 15)));

    private List<Rect> Show(float x, float? other = null, float? hidden = null)
    {
        list.Clear(new Rect(0, 0, 600, 600));
        if (hidden is { } place)
            Add(place);
        // What was added until now counts as hidden from here on.
        list.Cover();
        Add(x);
        if (other is { } second)
            Add(second);
        list.Finish();
        areas.Begin(600, 600);
        areas.Add(list);
        return [.. areas.End()];
    }

    private void Add(float x) => list.Add(texture, Matrix3x2.Identity, new Rect(x, 10, 20, 20), new Rect(0, 0, 8, 8), 0xFFFFFFFF);
}
