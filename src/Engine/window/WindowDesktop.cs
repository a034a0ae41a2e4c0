using System.Runtime.InteropServices;
using Raylib_cs;
using Tmds.DBus.Protocol;

namespace Quorvex;

/// <summary>The desktop that the window stands on.</summary>
/// <param name="program">The name that the desktop shows.</param>
/// <param name="icon">What <see cref="Window.ShowIcon"/> gave.</param>
internal sealed partial class WindowDesktop(string program, byte[]? icon) : Desktop
{
    private const uint Continuous = 0x80000000, SystemRequired = 1, DisplayRequired = 2;

    private readonly SessionBus bus = new(OperatingSystem.IsLinux() && DBusAddress.Session is not null ? DBusConnection.Session : null, program, icon);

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

    public override void Notify(string title, string text) => bus.Notify(title, text);

    public override void ComeForward()
    {
        if (Raylib.IsWindowMinimized())
            Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    public override void KeepAwake(bool isOn)
    {
        if (OperatingSystem.IsWindows())
            _ = SetThreadExecutionState(isOn ? Continuous | SystemRequired | DisplayRequired : Continuous);
        else
            bus.KeepAwake(isOn);
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);
}
