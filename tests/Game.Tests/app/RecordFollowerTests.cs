using AutoGen;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>Each letter is a frame: what happens before it, and whether the screen is shown anew in it.</summary>
public sealed class RecordFollowerTests : IDisposable
{
    private readonly Engine engine;
    private readonly Screen screen;

    public RecordFollowerTests()
    {
        engine = Engine.Headless();
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(Path.Combine(ContentFolder.Path, ContentFolder.DataSheet)));
        var node = new Node("Screen");
        node.SetParent(null);
        screen = node.Add<Screen>();
    }

    public void Dispose()
    {
        engine.Dispose();
        CoreObjectProxyManager.Instance.unload();
    }

    /// <param name="steps">Nothing (-), a record changes (c), two do (C), the screen is hidden (h) or shown again (s).</param>
    /// <param name="refreshes">R where the screen is shown anew.</param>
    /// <param name="kind">What its refresh does besides.</param>
    [Theory]
    [InlineData("---c-C--", "R--R-R--")]
    [InlineData("-hcC-s-", "R----R-")]
    [InlineData("-h-s-", "R----")]
    [InlineData("--c--", "R-R--", "writes")]
    [InlineData("--c--", "R-R--", "fails")]
    public void A_screen_is_shown_anew_once_after_a_change(string steps, string refreshes, string kind = "")
    {
        screen.Kind = kind;
        var seen = "";
        foreach (var step in steps)
        {
            for (var change = step switch { 'c' => 1, 'C' => 2, _ => 0 }; change > 0; change--)
                Account.Resolve(-change)!.Gold++;
            if (step is 'h' or 's')
                screen.Node.Active = step == 's';
            var before = screen.Refreshes;
            engine.Step();
            seen += screen.Refreshes == before ? "-" : new string('R', screen.Refreshes - before);
        }
        Assert.Equal(refreshes, seen);
    }

    private sealed class Screen : Component
    {
        public string Kind { get; set; } = "";
        public int Refreshes { get; private set; }

        protected override void OnCreate() => this.Follow(Refresh);

        private void Refresh()
        {
            Refreshes++;
            if (Kind == "writes") Account.Resolve(-3)!.Gold++;
            if (Kind == "fails") throw new InvalidOperationException("as the test wants it");
        }
    }
}
