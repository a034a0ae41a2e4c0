using System.Numerics;
using Quorvex;
using Quorvex.Tests;

namespace Engine.Tests;

public sealed class IdleTests
{
    [Fact]
    public void Controls_that_nobody_touches_allocate_nothing()
    {
        using var screen = new Screen("""
            <scroll class='Alphabet' name='List' size='400x350' pos='0,600'><ui/><template slot='m_Row'><touch size='x100'/></template></scroll>
            <pager size='400x200'><button look='button green' text='Ok' size='200x100'/><ui/></pager>
            <toggle look='toggle' on='true' pos='0,-200'/>
            <input name='Name' look='field' hint='Your name' size='400x80' pos='0,-400'/>
            <input name='Code' look='field' masked='true' text='secret' size='400x80' pos='0,-600'/>
            <input look='field' hint='Not now' size='400x80' pos='0,-800'/>
            """);
        var view = new CanvasView(new RasterCache(static (_, _, _) => { }));
        screen.Get<Templates.Alphabet>("List").Reset(20);
        screen.Engine.Tap("Name");
        screen.Engine.Tap("Code");
        screen.Engine.Input.Pointer = screen.Middle("button");
        for (var i = 0; i < 60; i++)
            Frame();
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 60; i++)
                Frame();
        }));

        void Frame()
        {
            screen.Engine.Step();
            view.Collect();
        }
    }
}
