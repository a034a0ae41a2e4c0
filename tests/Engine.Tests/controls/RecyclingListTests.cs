using System.Globalization;
using System.Numerics;
using Engine.Tests.Templates;
using Quorvex;

namespace Engine.Tests
{
    /// <summary>Items a to t, 100 high each, in a view of 350: their rows are written with the distance from the view's top.</summary>
    public sealed class RecyclingListTests
    {
        private const string List = "<scroll name='View' class='Alphabet' size='400x350'><ui name='Rows'/><template slot='m_Row'><touch size='x100'/></template></scroll>";

        [Theory]
        [InlineData(0, "", "a0 b100 c200 d300", "")]
        [InlineData(0, "insert 2 X", "a0 b100 X200 c300", "X in d's row")]
        [InlineData(0, "insert 0 X", "a0 b100 c200 d300", "")] // above the view: nothing moves
        [InlineData(250, "insert 0 XY", "c-50 d50 e150 f250", "")]
        [InlineData(250, "insert 3 X", "c-50 X50 d150 e250", "X in f's row")]
        [InlineData(250, "remove 0 2", "c-50 d50 e150 f250", "")]
        [InlineData(250, "remove 1 2", "d-50 e50 f150 g250", "g in c's row")] // the topmost goes: the next takes its place
        [InlineData(250, "remove 4 1", "c-50 d50 f150 g250", "g in e's row")]
        [InlineData(1650, "remove 18 2", "o-50 p50 q150 r250", "o in s's row, p in t's row")] // the end stays the end
        [InlineData(0, "remove 0 20", "", "")]
        [InlineData(250, "resize c 40", "b-90 c10 d50 e150 f250", "b in new row")] // the lower edge stays
        [InlineData(250, "resize e 300", "e-50 f250", "")]
        [InlineData(0, "refresh", "a0 b100 c200 d300", "a in a's row, b in b's row, c in c's row, d in d's row")]
        [InlineData(0, "scroll 10 0.5 0.5", "i-75 j25 k125 l225 m325", "i in a's row, j in b's row, k in c's row, l in d's row, m in new row")]
        [InlineData(0, "scroll 19 1 1", "q-50 r50 s150 t250", "q in a's row, r in b's row, s in c's row, t in d's row")]
        public void Rows_of_items_that_stay_are_kept_and_the_view_holds_its_place(int offset, string action, string expected, string filled)
        {
            using var screen = new Screen(List);
            var list = screen.Get<Alphabet>("View");
            list.Reset(20);
            screen.Engine.Step();
            list.Position = 1 - offset / 1650f;
            screen.Engine.Step();
            Screen.Heard.Clear();
            list.Do(action);
            screen.Engine.Step();
            Assert.Equal(expected, list.Shown);
            Assert.Equal(filled.Split(", ").Order(), string.Join(", ", Screen.Heard).Split(", ").Order());

            // What was done is done: nothing moves or is filled in the frames that follow.
            Screen.Heard.Clear();
            screen.Engine.Step();
            screen.Engine.Step();
            Assert.Equal(expected, list.Shown);
            Assert.Empty(Screen.Heard);
        }

        [Fact]
        public void A_list_that_shows_its_end_goes_on_showing_it_until_it_is_dragged_away()
        {
            using var screen = new Screen(List);
            var list = screen.Get<Alphabet>("View");
            list.StickToEnd = true;
            list.Reset(20);
            screen.Engine.Step();
            Assert.Equal("q-50 r50 s150 t250", list.Shown);
            list.Do("insert 20 X");
            screen.Engine.Step();
            Assert.Equal("r-50 s50 t150 X250", list.Shown);
            list.Do("resize X 200");
            screen.Engine.Step();
            Assert.Equal("s-50 t50 X150", list.Shown);

            screen.Engine.Wheel(screen.Middle("View"), 1);
            for (var i = 0; i < 60; i++)
                screen.Engine.Step();
            var before = list.Shown;
            list.Do("insert 21 Y");
            screen.Engine.Step();
            Assert.Equal(before, list.Shown);
        }

        [Fact]
        public void A_smooth_scroll_arrives_in_time_though_rows_turn_out_higher_on_the_way()
        {
            using var screen = new Screen(List);
            var list = screen.Get<Alphabet>("View");
            list.Heights['h'] = 250;
            list.Reset(20);
            screen.Engine.Step();
            list.ScrollTo(12, 1, 1, 0.25f);
            for (var i = 0; i < 16; i++)
                screen.Engine.Step();
            Assert.Equal("j-50 k50 l150 m250", list.Shown);
            Assert.InRange(list.Made, 4, 7);
        }

        [Theory]
        [InlineData(0, "", "a0 b0 c100 d100 e260 f260")]
        [InlineData(610, "", "k-50 l-50 m50 n50 o150 p150 q250 r250")]
        [InlineData(610, "insert 0 XY", "k-50 l-50 m50 n50 o150 p150 q250 r250")]
        [InlineData(610, "insert 0 X", "j-50 k-50 l50 m50 n150 o150 p250 q250")]
        [InlineData(610, "remove 0 1", "j-50 k-50 l50 m50 n150 o150 p250 q250")]
        [InlineData(610, "remove 0 4", "k-50 l-50 m50 n50 o150 p150 q250 r250")]
        public void Rows_stand_side_by_side_where_there_is_room(int offset, string action, string expected)
        {
            using var screen = new Screen(List);
            var list = screen.Get<Alphabet>("View");
            (list.Lane, list.Most, list.Heights['c']) = (200, 2, 160);
            list.Reset(20);
            screen.Engine.Step();
            list.Position = 1 - offset / 710f;
            screen.Engine.Step();
            list.Do(action);
            screen.Engine.Step();
            Assert.Equal(expected, list.Shown);

            // One below the other again, with the same one on top.
            var top = list.Shown[0];
            ((UiNode)list.Node).Size = new(300, 350);
            screen.Engine.Step();
            Assert.Equal((top, 1), (list.Shown[0], list.Visible.Select(static row => row.Root.WorldRect.X).Distinct().Count()));
        }

        [Fact]
        public void Rows_above_turn_out_higher_without_a_jump()
        {
            using var screen = new Screen(List);
            var list = screen.Get<Alphabet>("View");
            list.Heights['i'] = 170;
            list.Reset(20);
            screen.Engine.Step();
            list.Position = 1 - 900 / 1650f;
            screen.Engine.Step();
            Assert.Equal("j0 k100 l200 m300", list.Shown);
            var middle = screen.Middle("View");
            screen.Engine.Input.Pointer = middle;
            screen.Engine.Input.IsDown = true;
            screen.Engine.Step();
            screen.Engine.Input.Pointer = middle - new Vector2(0, 30);
            screen.Engine.Step();
            Assert.Equal("i-140 j30 k130 l230 m330", list.Shown);
        }
    }
}

namespace Engine.Tests.Templates
{
    public sealed class Alphabet : RecyclingList
    {
        [Slot] private Node m_Row;
        private readonly List<char> items = [.. "abcdefghijklmnopqrst"];
        private readonly Dictionary<ItemHolder, char> last = [];

        public Dictionary<char, float> Heights { get; } = [];
        public int Made => last.Count;

        public string Shown => string.Join(' ', Visible.Select(row =>
            $"{items[row.ItemIndex]}{MathF.Round(((UiNode)Node).WorldRect.Top - row.Root.WorldRect.Top).ToString(CultureInfo.InvariantCulture)}"));

        public void Do(string action)
        {
            var words = action.Split(' ');
            var numbers = words.Select(word => float.TryParse(word, out var number) ? number : 0).ToArray();
            switch (words[0])
            {
                case "insert":
                    items.InsertRange((int)numbers[1], words[2]);
                    Insert((int)numbers[1], words[2].Length);
                    break;
                case "remove":
                    items.RemoveRange((int)numbers[1], (int)numbers[2]);
                    Remove((int)numbers[1], (int)numbers[2]);
                    break;
                case "resize": Assert.True(ResizeItem(items.IndexOf(words[1][0]), numbers[2])); break;
                case "refresh": Refresh(); break;
                case "scroll": ScrollTo((int)numbers[1], numbers[2], numbers[3]); break;
            }
        }

        protected override ItemHolder CreateViewsHolder(int item)
        {
            var holder = new ItemHolder();
            holder.Init(m_Row, item);
            return holder;
        }

        protected override void UpdateViewsHolder(ItemHolder holder)
        {
            var item = items[holder.ItemIndex];
            Screen.Heard.Add(last.TryGetValue(holder, out var before) ? $"{item} in {before}'s row" : $"{item} in new row");
            last[holder] = item;
            if (Heights.TryGetValue(item, out var height))
                holder.Root.Size = new(holder.Root.Size.X, height);
        }
    }
}
