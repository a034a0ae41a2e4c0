using Raylib_cs;

namespace Quorvex;

/// <summary>The desktop that the window stands on.</summary>
internal sealed class WindowDesktop : Desktop
{
    public override string Clipboard
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    public override void Open(Uri address)
    {
        base.Open(address);
        Show(address);
    }
}
