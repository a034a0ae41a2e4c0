using System.Numerics;
using Quorvex;

namespace Engine.Tests
{
    public sealed class PagerTests
    {
        private const string Pages = "<pager name='Pager' size='400x500' marks='#marks'><touch name='A' class='Leaf' at='fill'/>" +
            "<touch name='B' class='Leaf' at='fill'/><touch name='C' class='Leaf' at='fill'/></pager>" +
            "<row at='bottom' id='marks'><add class='ToggleGroup'/><toggle name='MarkA' size='50x50'/><toggle name='MarkB' size='50x50'/><toggle name='MarkC' size='50x50'/></row>";

        [Theory]
        [InlineData(400, -100, 0.05, 1)] // a quick flick
        [InlineData(400, -100, 1, 0)] // slow and short: back again
        [InlineData(400, -260, 1, 1)]
        [InlineData(400, -390, 0.05, 1)] // one swipe, one page
        [InlineData(400, 300, 0.05, 0)] // nothing before the first
        [InlineData(4000, -400, 1.5, 1)] // a hand's way is the same in a wide window
        [InlineData(4000, -250, 1.5, 0)]
        public void A_swipe_turns_the_page_by_its_speed_or_its_way(float width, float way, double seconds, int expected)
        {
            using var screen = new Screen(Pages.Replace("400x500", $"{width}x500"));
            var (pager, middle) = (screen.Get<Pager>("Pager"), screen.Middle("Pager"));
            screen.Engine.Drag(middle, middle + new Vector2(way, 0), seconds);
            screen.Engine.Until(() => !pager.IsMoving, 1.5);
            Assert.Equal(expected, pager.Current);
            Assert.Equal(middle, screen.Middle("ABC"[expected].ToString()));
            Assert.Equal($"Mark{"ABC"[expected]}", screen.Get<ToggleGroup>("row").First?.Node.Name);
        }

        [Fact]
        public void Pages_hear_when_they_are_entered_and_left_and_stay_when_others_come_and_go()
        {
            using var screen = new Screen(Pages);
            var pager = screen.Get<Pager>("Pager");
            pager.PageChanged.Add(page => Screen.Heard.Add($"{page}"));
            pager.Current = 0;
            pager.Current = 1;
            screen.Engine.Tap("MarkC");
            Assert.Equal(["A enter", "A leave", "B enter", "1", "B leave", "C enter", "2"], Screen.Heard);

            Screen.Heard.Clear();
            screen.Find("A").Destroy();
            screen.Engine.Step();
            Assert.Equal(1, pager.Current);
            Assert.Empty(Screen.Heard);
            screen.Find("C").Destroy();
            screen.Engine.Step();
            Assert.Equal(0, pager.Current);
            Assert.Equal(["B enter", "0"], Screen.Heard);
        }
    }
}

namespace Engine.Tests.Templates
{
    public sealed class Leaf : Ear
    {
        private void OnPageEnter() => Note("enter");
        private void OnPageLeave() => Note("leave");
    }
}
