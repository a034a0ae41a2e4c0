using System.Numerics;
using Quorvex;

namespace Engine.Tests
{
    public sealed class PointerTests
    {
        private const string Row = "<ui name='List' class='Page' at='fill'><touch at='fill'/><touch name='Row' class='Item' size='400x100'/></ui>";

        [Theory]
        [InlineData("a tap reaches the nearest that hears it, and all who do there", "Row",
            "<ui class='Item' at='fill'><touch name='Row' class='Item' size='400x100'><add class='Item'/></touch></ui>",
            "Row down, Row down, Row up, Row up, Row click, Row click")]
        [InlineData("a button keeps the press from the window that closes on it", "Ok",
            "<touch class='Item' at='fill'><button name='Ok' size='200x100' click='#ear.Hear(pressed)'/><ui id='ear' class='Ear'/></touch>", "pressed")]
        [InlineData("a disabled button lets taps through", "Ok",
            "<touch name='Window' class='Item' at='fill'><button name='Ok' class='Disabler' size='200x100'/></touch>", "Window down, Window up, Window click")]
        [InlineData("one that is not interactable swallows them", "Ok",
            "<touch name='Window' class='Item' at='fill'><button name='Ok' interactable='false' size='200x100' click='#ear.Hear(pressed)'/><ui id='ear' class='Ear'/></touch>", "")]
        [InlineData("so does one in a locked group", "Ok",
            "<touch name='Window' class='Item' at='fill'><add class='Group' interactable='false'/><button name='Ok' size='200x100' click='#ear.Hear(pressed)'/><ui id='ear' class='Ear'/></touch>", "")]
        [InlineData("a group that does not block lets taps through to what lies behind", "Cover",
            "<touch name='Behind' class='Item' at='fill'/><touch name='Cover' class='Item' at='fill'><add class='Group' blocks='false'/></touch>", "Behind down, Behind up, Behind click")]
        [InlineData("a drag of the page lets go of the row, and nothing is clicked", "Row > 0,200", Row,
            "Row down, Row up, List begin, List drag, List end")]
        [InlineData("a trembling finger still taps", "Row > 6,6", Row, "Row down, Row up, Row click")]
        [InlineData("what is pressed and dragged stays pressed", "Card > 0,200",
            "<touch name='Card' class='Item' size='200x200'><add class='Page'/></touch>", "Card down, Card begin, Card drag, Card up, Card end")]
        [InlineData("a drag can be handed to another, which alone hears its end", "Card > 0,200",
            "<touch name='Card' class='Handing' size='200x200' m_To='#list'/><ui id='list' name='List' class='Page'/>", "Card begin, List drag, List end")]
        [InlineData("a cancelled drag is over, and no click", "Card > 0,200",
            "<touch name='Card' class='Handing' size='200x200'><add class='Item'/></touch>", "Card down, Card begin, Card up")]
        [InlineData("a click needs press and release on the same", "One > 0,-150",
            "<touch name='One' class='Item' size='100x100'/><touch name='Two' class='Item' size='100x100' pos='0,-150'/>", "One down, One up")]
        public void Gestures_reach_the_right_components_in_order(string rule, string gesture, string xml, string expected)
        {
            using var screen = new Screen(xml);
            var parts = gesture.Split(" > ");
            var from = screen.Middle(parts[0]);
            if (parts.Length == 1)
                screen.Engine.Tap(from);
            else
                screen.Engine.Drag(from, from + new Vector2(float.Parse(parts[1].Split(',')[0]), float.Parse(parts[1].Split(',')[1])), 1 / 60.0);
            var heard = string.Join(", ", Screen.Heard);
            Assert.True(expected == heard, $"{rule}: heard \"{heard}\"");
        }

        [Fact]
        public void The_second_half_of_a_double_click_means_nothing_to_what_comes_to_light()
        {
            using var screen = new Screen("<touch name='Behind' class='Item' at='fill'/><button name='Ok' size='200x100'/>");
            var (ok, place) = (screen.Get<Button>("Ok"), screen.Middle("Ok"));
            ok.Click.Add(() => ok.Node.Active = false);
            screen.Engine.Tap(place);
            screen.Engine.Tap(place);
            Assert.Empty(Screen.Heard);
            screen.Engine.Tap(place);
            Assert.Equal(["Behind down", "Behind up", "Behind click"], Screen.Heard);
        }

        [Fact]
        public void Tapping_what_is_covered_or_hidden_names_what_is_in_the_way()
        {
            using var screen = new Screen("<button name='Ok' size='200x100'/><touch name='Mask' at='fill'/><button name='Off' active='false'/>");
            Assert.Contains("Screen/Mask", Assert.Throws<InvalidOperationException>(() => screen.Engine.Tap("Screen/Ok")).Message, StringComparison.Ordinal);
            Assert.Throws<InvalidOperationException>(() => screen.Engine.Tap("Screen/Off"));
        }

        [Fact]
        public void Only_the_letters_of_a_link_take_taps()
        {
            using var screen = new Screen("<touch name='Row' class='Item' at='fill'><label name='Text' text='see &lt;link=card>this card&lt;/link> of mine' linkclick='#ear.Hear'/><ui id='ear' class='Ear'/></touch>");
            var middle = screen.Middle("Text");
            screen.Engine.Tap(middle);
            screen.Engine.Tap(middle + new Vector2(((UiNode)screen.Find("Text")).Size.X * 0.45f, 0));
            Assert.Equal(["card", "Row down", "Row up", "Row click"], Screen.Heard);
        }

        [Theory]
        [InlineData("One Two Three", "tap Two", "One off (on: Two), Two on (on: Two)")]
        [InlineData("One Two Three", "tap One", "")]
        [InlineData("One Two Three", "set Three", "One off (on: Three), Three on (on: Three)")]
        [InlineData("One Two Three", "clear One", "One off (on: none)")]
        [InlineData("One Two Three", "silent Two", "")]
        public void Others_in_the_group_are_off_before_a_toggle_tells_that_it_is_on(string names, string action, string expected)
        {
            using var screen = new Screen("<row name='Tabs'><add class='ToggleGroup'/>" +
                string.Concat(names.Split(' ').Select((name, i) => $"<toggle name='{name}' size='200x100' on='{(i == 0 ? "true" : "false")}'/>")) + "</row>");
            var group = screen.Get<ToggleGroup>("Tabs");
            foreach (var name in names.Split(' '))
                screen.Get<Toggle>(name).Changed.Add(on => Screen.Heard.Add($"{name} {(on ? "on" : "off")} (on: {group.First?.Node.Name ?? "none"})"));
            var (verb, toggle) = (action.Split(' ')[0], action.Split(' ')[1]);
            if (verb == "tap")
                screen.Engine.Tap(toggle);
            else if (verb == "silent")
                screen.Get<Toggle>(toggle).SetSilently(true);
            else
                screen.Get<Toggle>(toggle).IsOn = verb == "set";
            Assert.Equal(expected, string.Join(", ", Screen.Heard));
            Assert.Equal(verb == "clear" ? null : toggle, group.First?.Node.Name);
        }
    }
}

namespace Engine.Tests.Templates
{
    public class Ear : Component
    {
        protected void Hear(string what) => Screen.Heard.Add(what);
        protected void Note(string what) => Screen.Heard.Add($"{Node.Name} {what}");
    }

    public sealed class Item : Ear, IPointerDown, IPointerUp, IPointerClick
    {
        public void OnPointerDown(PointerEvent pointer) => Note("down");
        public void OnPointerUp(PointerEvent pointer) => Note("up");
        public void OnPointerClick(PointerEvent pointer) => Note("click");
    }

    public sealed class Page : Ear, IBeginDrag, IDrag, IEndDrag
    {
        public void OnBeginDrag(PointerEvent pointer) => Note("begin");
        public void OnDrag(PointerEvent pointer) => Note("drag");
        public void OnEndDrag(PointerEvent pointer) => Note("end");
    }

    public sealed class Handing : Ear, IBeginDrag, IDrag, IEndDrag
    {
        [Slot(Optional = true)] private Node? m_To;

        public void OnBeginDrag(PointerEvent pointer)
        {
            Note("begin");
            pointer.Dragged = m_To;
        }

        public void OnDrag(PointerEvent pointer) => Note("drag");
        public void OnEndDrag(PointerEvent pointer) => Note("end");
    }

    public sealed class Disabler : Component
    {
        protected override void OnCreate() => Node.Get<Button>()!.Enabled = false;
    }
}
