/*
 * Uses the gallery as a player would, tapping nodes by path and reading texts back. Each test gets
 * its own GalleryScreen and waits after a tap until movements and loads are over. Dispose fails a
 * test that has logged a warning or an error, even if its own checks held.
 */
using Quorvex;
using Quorvex.Game;
using Quorvex.Tests;

namespace Game.Tests;

/// <summary>What screens are made of, used as a user would.</summary>
public sealed class GalleryTests : IDisposable
{
    private readonly GalleryScreen screen = new();
    private Engine Engine => screen.Engine;

    public void Dispose()
    {
        // Disposed before the check, so that a failing assertion leaves no engine or folder
        // behind. The list can still be read afterwards.
        screen.Dispose();
        Assert.Empty(screen.Complaints);
    }

    [Fact]
    public void Windows_have_a_player_to_show() => Assert.True(QXClient.isMatchAvailable);

    [Fact]
    public void Windows_open_over_each_other_and_come_back()
    {
        Engine.Tap("Tabs/Windows");
        screen.Wait(1);
        Engine.Tap("row/Window");
        screen.Wait(1);
        Engine.Tap("SecondTab");
        Assert.NotNull(Scene.Find("GALLERY_WINDOW/FRAME/ui/Second"));
        Assert.Null(Scene.Find("GALLERY_WINDOW/FRAME/ui/First"));
        Engine.Tap("FirstTab");
        Engine.Tap("First/Another");
        screen.Wait(1);
        // The window below is out of the scene's reach while another lies over it, and the second
        // Close proves that it came back.
        Assert.Null(Scene.Find("GALLERY_WINDOW"));
        Assert.Equal("On top", Engine.Text("GALLERY_SECOND_WINDOW/FRAME"));
        Engine.Tap("GALLERY_SECOND_WINDOW/FRAME/Close");
        screen.Wait(1);
        Assert.Null(Scene.Find("GALLERY_SECOND_WINDOW"));
        Engine.Tap("GALLERY_WINDOW/FRAME/Close");
        screen.Wait(1);
        Assert.Null(Scene.Find("GALLERY_WINDOW"));
        Assert.Equal(0, UIWindowManager.Count);
        // Tap throws when something covers its target, so this line is a check in itself.
        Engine.Tap("row/Window"); // nothing is left over it
    }

    [Fact]
    public void A_question_covers_all_and_brings_back_the_answer()
    {
        Engine.Tap("Tabs/Windows");
        screen.Wait(1);
        Engine.Tap("row/Question");
        screen.Wait(1);
        // The question must keep taps from the page beneath it.
        Assert.Throws<InvalidOperationException>(() => Engine.Tap("row/Window"));
        Engine.Tap("row/No");
        screen.Wait(1);
        Assert.Equal("You chose to wait", Engine.Text("Answer"));
    }

    [Fact]
    public void Lists_move_and_change_and_texts_are_typed()
    {
        Engine.Tap("Tabs/Lists");
        screen.Wait(1);
        // Dragging the list upwards moves other players into view, so the first row no longer
        // shows place 1.
        Engine.Drag(GalleryScreen.Middle("Players"), GalleryScreen.Middle("Top"));
        screen.Wait(2);
        Assert.NotEqual("#1", Engine.Text("Rows/ui/image/Place"));
        Engine.Tap("row/End");
        screen.Wait(1);
        Assert.Contains("\"#10000\"", Engine.Dump(), StringComparison.Ordinal);

        Engine.Tap("Tabs/Texts");
        screen.Wait(1);
        Engine.Tap("Input");
        Engine.Type("Grüße, 龙骑士");
        Assert.Equal("Grüße, 龙骑士", Scene.Find("Input")!.Get<TextInput>()!.Text);
        Engine.Tap("row/Count");
        // The number counts up over time, so the text is read after it has arrived.
        screen.Wait(2);
        Assert.Equal("12480", Engine.Text("Gold"));
    }

    [Fact]
    public void A_full_page_at_rest_allocates_nothing()
    {
        UIWindowManager.LoadWindow<UIGenericWindow>("GALLERY_HOME")!.Show();
        // Lets the page come to rest first, as opening it may allocate.
        screen.Wait(2);
        Assert.Equal(0, Allocations.Of(() => Engine.Step()));
    }

    [Fact]
    public void A_tap_on_the_page_finds_who_stands_behind_it()
    {
        Engine.Tap("Tabs/World");
        screen.Wait(1);
        // Takes a point one unit above the figure's origin and turns it into a place on the
        // screen. The tap goes there and not to a named node, so it has to pass through the page.
        Assert.True(Camera.Main!.ToScreen(Scene.Find("Scene/Gnasher")!.WorldPosition + System.Numerics.Vector3.UnitY, out var place));
        Engine.Tap(place);
        Assert.Equal("Gnasher", Engine.Text("Picked"));
        Engine.Tap("Tabs/Parts");
        screen.Wait(1);
        // Leaving the tab must take the world's camera away too.
        Assert.Null(Camera.Main);
    }

    [Fact]
    public void A_place_for_chests_shows_one_kind_at_a_time()
    {
        var place = new UiNode();
        place.SetParent(null);
        // With manageActivity the kind asked for is shown and the other hidden. Asking for kind 1
        // again has to return the same object, not a second one.
        var wood = KSGameTools.GetChestObject(1, place, manageActivity: true)!;
        var gold = KSGameTools.GetChestObject(3, place, manageActivity: true)!;
        Assert.Equal((false, true), (wood.Active, gold.Active));
        Assert.Same(wood, KSGameTools.GetChestObject(1, place, manageActivity: true));
        Assert.Equal((true, false), (wood.Active, gold.Active));
        // Gold is hidden by now, so its image is found only with inactive set.
        Assert.Equal("Chest3", gold.GetBelow<Image>(inactive: true)!.Sprite!.Name);
    }
}
