using System.Numerics;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly GalleryScreen screen = new();
    private readonly UiNode root = (UiNode)Scene.Find("Layers")!;

    public void Dispose() => screen.Dispose();

    /// <summary>The frame is 300 wide and 200 high; all in canvas units from the bottom left.</summary>
    [Theory]
    [InlineData(540, 900, 300, false, 390, 1000, 300)] // right above its element
    [InlineData(540, 900, 600, false, 315, 1000, 450)] // grows with it, but not without end
    [InlineData(540, 900, 100, false, 420, 1000, 240)]
    [InlineData(1000, 900, 300, false, 850, 1000, 300)]
    [InlineData(1000, 900, 300, true, 780, 1000, 300)] // stays in the window
    [InlineData(540, 1800, 300, true, 390, 1720, 300)]
    public void A_popup_stands_over_its_element(float x, float y, float width, bool isInner, float left, float bottom, float frameWidth)
    {
        var element = Rectangle(new(x, y), new(width, 200));
        TestPopup.IsInner = isInner;
        var popup = new UiNode { Name = "Popup" };
        popup.SetParent(root);
        popup.Place("fill", new(float.NaN));
        popup.Add<TestPopup>().Show(element);
        screen.Wait(0.5);
        var frame = popup.Get<TestPopup>()!.Frame.WorldRect;
        var unit = Canvas.Window.X / Canvas.Reference.X;
        Assert.Equal((left, bottom, frameWidth), (MathF.Round(frame.X / unit), MathF.Round(frame.Y / unit), MathF.Round(frame.Width / unit)));
    }

    [Fact]
    public void A_held_button_clicks_on_until_it_is_let_go_or_switched_off()
    {
        var button = Rectangle(new(540, 900), new(300, 300));
        button.Add<TouchArea>();
        var (repeat, clicks) = (button.Add<UIRepeatButton>(), 0);
        repeat.onClick.Add(() => clicks++);
        screen.Engine.Tap(button.WorldRect.Center);
        Assert.Equal(1, clicks);

        screen.Engine.Input.IsDown = true;
        screen.Wait(1.05); // half a second, then every tenth
        Assert.InRange(clicks, 6, 7);
        repeat.interactable = false;
        screen.Wait(1);
        Assert.InRange(clicks, 6, 7);
    }

    [Theory]
    [InlineData(-300, 40, "Sideways")]
    [InlineData(40, 300, "Upwards")]
    [InlineData(0, 0, "tap")]
    public void A_drag_goes_to_the_list_that_moves_its_way(float x, float y, string expected)
    {
        var heard = new List<string>();
        var (sideways, upwards) = (Rectangle(default, new(10, 10)).Add<DragTaker>(), Rectangle(default, new(10, 10)).Add<DragTaker>());
        (sideways.Heard, upwards.Heard) = (() => heard.Add("Sideways"), () => heard.Add("Upwards"));
        var element = Rectangle(new(540, 900), new(300, 300));
        element.Add<TouchArea>();
        var dragging = element.Add<KSSmartDragging>();
        (dragging.m_HorizontalScrollRect, dragging.m_VerticalScrollRect) = (sideways, upwards);
        dragging._OnPointerClick.Add(_ => heard.Add("tap"));
        var from = element.WorldRect.Center;
        screen.Engine.Drag(from, from + new Vector2(x, y));
        Assert.Equal(expected, Assert.Single(heard.Distinct()));
    }

    private UiNode Rectangle(Vector2 middle, Vector2 size)
    {
        var node = new UiNode { AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero };
        node.SetParent(root);
        (node.Size, node.Position) = (size, new(middle, 0));
        return node;
    }

    private sealed class TestPopup : UIAnimatedTagWindow
    {
        public static bool IsInner { get; set; }
        public UiNode Frame => m_TagFrame;

        protected override void OnPrepare()
        {
            (m_CanvasGroup, m_InnerWindow, m_Scale) = (Node.Add<Group>(), IsInner, new() { Min = 0.8f, Max = 1.5f });
            m_TagFrame = new UiNode { Size = new(300, 200) };
            m_TagFrame.SetParent(Node);
            base.OnPrepare();
        }
    }

    private sealed class DragTaker : Graphic, IBeginDrag, IDrag
    {
        public Action Heard { get; set; } = static () => { };
        public void OnBeginDrag(PointerEvent pointer) => Heard();
        public void OnDrag(PointerEvent pointer) => Heard();
        protected internal override void Draw(Painter painter, Rect box) { }
    }
}
