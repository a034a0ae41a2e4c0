using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>Hears of mouse buttons from the X server, on a connection of its own.</summary>
internal sealed unsafe partial class XPresses : IDisposable
{
    private const string X = "libX11.so.6", Xi = "libXi.so.6";
    private const int AllPointers = 1, RawPress = 15, ExtensionEvent = 35, LeftButton = 1;

    private readonly nint display;

    private XPresses(nint display) => this.display = display;

    /// <summary>Null when there is no such server or it does not tell.</summary>
    public static XPresses? Open()
    {
        try
        {
            var display = OpenDisplay(null);
            if (display == 0)
                return null;
            var (major, minor) = (2, 2); // earlier ones say nothing while a button is held
            var bits = 1 << RawPress;
            var mask = new EventMask { Device = AllPointers, Length = sizeof(int), Bits = &bits };
            if (QueryVersion(display, ref major, ref minor) == 0 && SelectEvents(display, DefaultRootWindow(display), &mask, 1) == 0)
                return new(display);
            CloseDisplay(display);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // A server without the extension's library.
        }
        return null;
    }

    /// <summary>Opens a window where there is a server; else the graphics library would end the process.</summary>
    public static bool TryOpen(Action openWindow)
    {
        // Held until the window has its own connection: some servers start afresh when the last one ends.
        var display = OpenDisplay(null);
        if (display == 0)
            return false;
        openWindow();
        CloseDisplay(display);
        return true;
    }

    /// <summary>Whether the left button went down since the last call.</summary>
    public bool Take()
    {
        var wasPressed = false;
        while (Pending(display) > 0)
        {
            Event next;
            NextEvent(display, &next);
            if (next.Type != ExtensionEvent || GetEventData(display, &next) == 0)
                continue;
            wasPressed |= next.Kind == RawPress && next.Data->Button == LeftButton;
            FreeEventData(display, &next);
        }
        return wasPressed;
    }

    public void Dispose() => CloseDisplay(display);

    [StructLayout(LayoutKind.Sequential)]
    private struct EventMask
    {
        public int Device, Length;
        public int* Bits;
    }

    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct Event
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public uint Cookie;
        public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct RawEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public nuint Time;
        public int Device, Source, Button;
    }

    [LibraryImport(X, EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenDisplay(string? name);

    [LibraryImport(X, EntryPoint = "XCloseDisplay")]
    private static partial void CloseDisplay(nint display);

    [LibraryImport(X, EntryPoint = "XDefaultRootWindow")]
    private static partial nuint DefaultRootWindow(nint display);

    [LibraryImport(X, EntryPoint = "XPending")]
    private static partial int Pending(nint display);

    [LibraryImport(X, EntryPoint = "XNextEvent")]
    private static partial void NextEvent(nint display, Event* next);

    [LibraryImport(X, EntryPoint = "XGetEventData")]
    private static partial int GetEventData(nint display, Event* cookie);

    [LibraryImport(X, EntryPoint = "XFreeEventData")]
    private static partial void FreeEventData(nint display, Event* cookie);

    [LibraryImport(Xi, EntryPoint = "XIQueryVersion")]
    private static partial int QueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport(Xi, EntryPoint = "XISelectEvents")]
    private static partial int SelectEvents(nint display, nuint window, EventMask* masks, int count);
}
