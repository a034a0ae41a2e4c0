using System.Diagnostics;

namespace Quorvex;

/// <summary>The user's desktop as the program sees it. This one stands in for it where there is none, as in tests.</summary>
public class Desktop
{
    public virtual string Clipboard { get; set; } = "";

    /// <summary>The last address that was to be shown.</summary>
    public Uri? Opened { get; private set; }

    /// <summary>What the user was told here.</summary>
    public List<(string Title, string Text)> Notes { get; } = [];

    public virtual void Open(Uri address) => Opened = address;

    /// <summary>Tells the user something while he does something else.</summary>
    public virtual void Notify(string title, string text) => Notes.Add((title, text));

    /// <summary>Brings the window before all others.</summary>
    public virtual void ComeForward() { }

    /// <summary>Has the screen stay bright, or no longer.</summary>
    public virtual void KeepAwake(bool isOn) { }

    /// <summary>Hands the address to the system's own program for it, as one argument and without a command line.</summary>
    protected static void Show(Uri address)
    {
        var start = OperatingSystem.IsWindows()
            ? new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true }
            : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [address.AbsoluteUri]);
        try
        {
            Process.Start(start)?.Dispose();
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or FileNotFoundException)
        {
            Log.Warning($"no program shows {address.Scheme} addresses: {error.Message}");
        }
    }
}
