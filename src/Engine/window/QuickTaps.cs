using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>
/// Tells of presses that began and ended between two frames, as touchpads send them. The window library knows only how the
/// button stands now, so the system is asked. Where it does not answer, such taps are lost.
/// </summary>
internal sealed partial class QuickTaps : IDisposable
{
    private const int WindowsLeftButton = 1, MacCombinedSession = 0, MacLeftMouseDown = 1;

    private readonly XPresses? presses;
    private uint counter;
    private bool isMissing;

    public QuickTaps()
    {
        if (OperatingSystem.IsLinux())
            presses = XPresses.Open();
    }

    /// <summary>Whether the main button went down since the last call, in whatever window.</summary>
    public bool Take()
    {
        if (isMissing)
            return false;
        try
        {
            if (OperatingSystem.IsWindows())
                return (GetAsyncKeyState(WindowsLeftButton) & 1) != 0;
            if (!OperatingSystem.IsMacOS())
                return presses?.Take() == true;
            var before = counter;
            counter = CountEvents(MacCombinedSession, MacLeftMouseDown);
            return counter != before;
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            isMissing = true;
            return false;
        }
    }

    public void Dispose() => presses?.Dispose();

    [LibraryImport("user32")]
    private static partial short GetAsyncKeyState(int key);

    [LibraryImport("/System/Library/Frameworks/ApplicationServices.framework/ApplicationServices", EntryPoint = "CGEventSourceCounterForEventType")]
    private static partial uint CountEvents(int state, uint type);
}
