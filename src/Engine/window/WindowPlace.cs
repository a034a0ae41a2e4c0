using System.Globalization;
using Raylib_cs;

namespace Quorvex;

/// <summary>Where the window stands on the desktop, and how large it is. It comes back where it was closed.</summary>
/// <param name="Filling">Maximised or full screen. The rest is then what it goes back to.</param>
internal readonly record struct WindowPlace(int X, int Y, int Width, int Height, ConfigFlags Filling = 0)
{
    private static readonly ConfigFlags[] Fillings = [ConfigFlags.BorderlessWindowMode, ConfigFlags.MaximizedWindow];

    /// <summary>Room for a title bar, which lies outside the window.</summary>
    private const int TitleBar = 64;

    /// <summary>What a new window takes of the monitor's height.</summary>
    private const float Share = 0.9f;

    private const string Key = "WindowPlace";

    /// <summary>The place it had the last time, as long as there is still a monitor; else as high as the monitor likes, in the shape of a page.</summary>
    public static WindowPlace Last(float shape)
    {
        var numbers = Prefs.Get(Key).Split(' ').Select(static text => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0).ToArray();
        var filling = Array.Find(Fillings, filling => (int)filling == numbers.ElementAtOrDefault(4));
        if (numbers is [var x, var y, var width, var height, ..] && new WindowPlace(x, y, width, height, filling) is { IsSeen: true } last)
            return last;
        var high = Raylib.GetMonitorHeight(Raylib.GetCurrentMonitor()) * Share;
        return Middle((int)(high * shape), (int)high) with { Filling = filling };
    }

    /// <summary>In the middle of the monitor; smaller, in the same shape, where it has no room.</summary>
    public static WindowPlace Middle(int width, int height)
    {
        var monitor = Raylib.GetCurrentMonitor();
        var (roomX, roomY) = (Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor) - TitleBar);
        if (roomX > 0 && roomY > 0 && MathF.Min((float)roomX / width, (float)roomY / height) is < 1 and var scale)
            (width, height) = ((int)MathF.Ceiling(width * scale), (int)(height * scale));
        var corner = Raylib.GetMonitorPosition(monitor);
        return new((int)corner.X + Math.Max(0, (roomX - width) / 2), (int)corner.Y + Math.Max(TitleBar / 2, (roomY + TitleBar - height) / 2), width, height);
    }

    /// <summary>What has become of it.</summary>
    public WindowPlace Follow()
    {
        if (Raylib.IsWindowMinimized())
            return this;
        if (Array.Find(Fillings, static filling => Raylib.IsWindowState(filling)) is not 0 and var filling)
            return this with { Filling = filling };
        var corner = Raylib.GetWindowPosition();
        return new((int)corner.X, (int)corner.Y, Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
    }

    /// <summary>For the next start.</summary>
    public void Keep() => Prefs.Set(Key, string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height} {(int)Filling}"));

    /// <summary>Its middle lies on a monitor that is there.</summary>
    private bool IsSeen
    {
        get
        {
            for (var monitor = 0; monitor < Raylib.GetMonitorCount(); monitor++)
            {
                var (corner, middleX, middleY) = (Raylib.GetMonitorPosition(monitor), X + Width / 2, Y + Height / 2);
                if (middleX >= corner.X && middleX < corner.X + Raylib.GetMonitorWidth(monitor) && Width <= Raylib.GetMonitorWidth(monitor)
                    && middleY >= corner.Y && middleY < corner.Y + Raylib.GetMonitorHeight(monitor) && Height <= Raylib.GetMonitorHeight(monitor))
                    return Width >= Window.LeastWidth && Height >= Window.LeastHeight;
            }
            return false;
        }
    }
}
