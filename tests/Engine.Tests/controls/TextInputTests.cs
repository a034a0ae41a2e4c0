using System.Numerics;
using Quorvex;

namespace Engine.Tests;

public sealed class TextInputTests
{
    private const string Fields = "<input name='Name' look='field' size='400x80' limit='12'/><input name='Note' look='field' size='400x240' pos='0,-300' lines='3'/>";

    /// <summary>Keys are written as their names in brackets; with a + they select.</summary>
    [Theory]
    [InlineData("Name", "Ann[Left][Left]x", "Axnn")]
    [InlineData("Name", "Ann[Backspace][Home][Delete]", "n")]
    [InlineData("Name", "one two[Home][+Right][+Right][+Right]1", "1 two")]
    [InlineData("Name", "abc[+Left][+Left][Left]x", "axbc")] // a selection is left at its end
    [InlineData("Name", "ab👩‍👩‍👧c[Left][Backspace]", "abc")] // one letter to the eye
    [InlineData("Name", "0123456789ab👩‍👩‍👧cd", "0123456789ab")]
    [InlineData("Name", "0123456789👩‍👩‍👧", "0123456789")] // nothing is cut in half
    [InlineData("Name", "copy[SelectAll][Copy][End][Paste]", "copycopy")]
    [InlineData("Name", "cut me[SelectAll][Cut]a[Paste]", "acut me")]
    [InlineData("Name", "one two[SelectAll][Delete][Undo]", "one two")]
    [InlineData("Name", "word[Undo]", "")]
    [InlineData("Name", "a\nb\tc", "a bc")]
    [InlineData("Note", "one[Enter]two[Up]![Down]?", "one!\ntwo?")]
    [InlineData("Note", "a[Enter]b[Enter]c[Enter]d", "a\nb\nc d")]
    [InlineData("Note", "one[Enter]two[Home]>[End]<", "one\n>two<")]
    public void Typing_edits_the_text(string field, string typed, string expected)
    {
        Platform.Desktop = new Desktop();
        using var screen = new Screen(Fields);
        screen.Engine.Tap(field);
        for (var i = 0; i < typed.Length; i++)
        {
            if (typed[i] != '[')
            {
                var end = typed.IndexOf('[', i) is var next and > 0 ? next : typed.Length;
                var run = typed[i..end];
                // Letters come one by one, pasted or composed ones together.
                foreach (var part in run.All(char.IsAsciiLetterOrDigit) ? run.Select(letter => letter.ToString()) : [run])
                    screen.Engine.Type(part);
                i = end - 1;
                continue;
            }
            var name = typed[(i + 1)..typed.IndexOf(']', i)];
            screen.Engine.Input.IsShiftDown = name[0] == '+';
            screen.Engine.Key(Enum.Parse<Key>(name.TrimStart('+')));
            i += name.Length + 1;
        }
        Assert.Equal(expected, screen.Get<TextInput>(field).Text);
    }

    [Fact]
    public void Entry_ends_with_Enter_Escape_or_a_tap_elsewhere_and_tells_so_once()
    {
        using var screen = new Screen("<touch name='Page' at='fill'/><input name='Name' look='field' size='400x80' changed='#ear.Note' submit='#ear.Hear(submit)' endedit='#ear.Hear(end)'/><ui id='ear' name='=' class='Ear'/>");
        var input = screen.Get<TextInput>("Name");
        screen.Engine.Tap("Name");
        screen.Engine.Type("a");
        screen.Engine.Key(Key.Enter);
        screen.Engine.Type("lost");
        input.Focus();
        screen.Engine.Key(Key.Back);
        Assert.False(Keys.Back); // it only ended the entry
        screen.Engine.Key(Key.Back);
        Assert.True(Keys.Back);
        screen.Engine.Tap("Name");
        screen.Engine.Tap(new Vector2(10, 10));
        input.Focus();
        input.Node.Active = false;
        Assert.Equal(["= a", "submit", "end", "end", "end", "end"], Screen.Heard);
        Assert.Equal(("a", null), (input.Text, TextInput.Focused));
    }

    [Fact]
    public void The_pointer_sets_the_caret_and_selects()
    {
        using var screen = new Screen("<input name='Name' look='field' size='400x80'/>");
        var input = screen.Get<TextInput>("Name");
        input.Text = "some words here";
        var box = ((UiNode)input.Node).WorldRect;
        var left = new Vector2(box.X + 33, box.Center.Y);
        screen.Engine.Tap(left);
        screen.Engine.Type(">");
        Assert.Equal(">some words here", input.Text);
        for (var i = 0; i < 60; i++)
            screen.Engine.Step();
        screen.Engine.Drag(left, new Vector2(box.Right - 5, box.Center.Y));
        screen.Engine.Type("x");
        Assert.Equal("x", input.Text);
        input.Text = "two words";
        screen.Engine.Tap(left + new Vector2(20, 0));
        screen.Engine.Tap(left + new Vector2(20, 0));
        screen.Engine.Type("2");
        Assert.Equal("2 words", input.Text);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("words", false)]
    public void A_drag_that_begins_on_an_empty_field_scrolls_the_page(string text, bool scrolls)
    {
        using var screen = new Screen("<scroll name='Page' at='fill'><column at='top fill'><input name='Name' look='field' size='400x800'/><ui size='400x3000'/></column></scroll>");
        screen.Get<TextInput>("Name").Text = text;
        var middle = ((UiNode)screen.Find("Name")).WorldRect.Center;
        screen.Engine.Drag(middle, middle + new Vector2(0, 200));
        Assert.Equal((scrolls, !scrolls), (screen.Get<ScrollView>("Page").Position < 1, TextInput.Focused is not null));
    }
}
