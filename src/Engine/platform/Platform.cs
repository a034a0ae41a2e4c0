using System.Net.NetworkInformation;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text;

namespace Quorvex;

/// <summary>Who the program is and where it keeps its files.</summary>
public sealed record PlatformOptions
{
    /// <summary>Short name in small letters; the user's data folder gets a folder of this name.</summary>
    public string Application { get; init; } = "quorvex";

    /// <summary>The program's own assembly, which has its version.</summary>
    public Assembly Program { get; init; } = Assembly.GetEntryAssembly() ?? typeof(Platform).Assembly;

    /// <summary>Keeps two clients on one machine apart: letters, digits, "-" and "_".</summary>
    public string Profile { get; init; } = "default";

    /// <summary>Folder of all profiles, when it is not the user's own.</summary>
    public string? Data { get; init; }

    /// <summary>Folder of the packed content, when it does not lie beside the program.</summary>
    public string? Content { get; init; }
}

/// <summary>Facts about this program, this machine and its user, and the few things the system does for them.</summary>
public static partial class Platform
{
    /// <summary>A server beside the game does not begin with less.</summary>
    private const int LeastRoom = 2 << 20;

    private static string device = "";
    private static bool isDeviceKept;

    /// <summary>The profile's folder: preferences, caches, log.</summary>
    public static string DataFolder { get; private set; } = "";

    /// <summary>The folder of the files shipped with the program.</summary>
    public static string ContentFolder { get; private set; } = "";

    public static string ApplicationId { get; private set; } = "";
    public static string Version { get; private set; } = "";

    /// <summary>32 hexadecimal digits, the same for the same build.</summary>
    public static string BuildId { get; private set; } = "";

    /// <summary>Made once for each profile, so that two clients on one machine are two devices.</summary>
    public static string DeviceId
    {
        get
        {
            if (!isDeviceKept) FindDevice();
            return device;
        }
    }

    public static bool IsDiskFull
    {
        get
        {
            try
            {
                return new DriveInfo(DataFolder).AvailableFreeSpace < LeastRoom;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return false; // the folder has another trouble
            }
        }
    }

    public static string Model { get; } = FindModel();
    public static string OperatingSystem { get; } = RuntimeInformation.OSDescription;
    public static int ProcessorCount => Environment.ProcessorCount;
    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>The user's language and perhaps country, such as "en-GB".</summary>
    public static string Language { get; } = FindLanguage();

    public static bool IsOnline => NetworkInterface.GetIsNetworkAvailable();

    public static string Clipboard
    {
        get => Desktop.Clipboard;
        set => Desktop.Clipboard = value;
    }

    /// <summary>Asks the system not to darken the screen; not every system listens.</summary>
    public static bool KeepAwake
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Desktop.KeepAwake(value);
        }
    }

    /// <summary>Stands for the user's desktop; without a window it only remembers.</summary>
    public static Desktop Desktop { get; set; } = new();

    /// <summary>Shows a page or starts a mail. Only absolute http, https and mailto addresses; false for any other.</summary>
    public static bool OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "mailto"))
        {
            Log.Warning("an address was not opened: only http, https and mailto are");
            return false;
        }
        Desktop.Open(uri);
        return true;
    }

    /// <summary>Opens the profile: folder, log, preferences, device id.</summary>
    internal static void Open(PlatformOptions options)
    {
        DataFolder = FolderOf(options);
        try
        {
            Directory.CreateDirectory(DataFolder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"nothing is kept between runs: {error.Message}");
        }
        ContentFolder = options.Content ?? Quorvex.ContentFolder.Path;
        ApplicationId = options.Application;
        Version = options.Program.GetName().Version?.ToString(3) ?? "";
        BuildId = Mix(options.Program.ManifestModule.ModuleVersionId, typeof(Platform).Module.ModuleVersionId);

        LogOutput.Open(DataFolder);
        Prefs.Open(DataFolder);
        (device, isDeviceKept) = (Guid.NewGuid().ToString("N"), false);
        FindDevice();
    }

    internal static string FolderOf(PlatformOptions options)
    {
        if (options.Profile.Length is 0 or > 64 || !options.Profile.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_'))
            throw new ArgumentException($"\"{options.Profile}\" is no name for a profile: letters, digits, \"-\" and \"_\"");
        var user = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return Path.GetFullPath(Path.Combine(options.Data ?? Path.Combine(user, options.Application), options.Profile));
    }

    /// <summary>Saves the preferences, last of all.</summary>
    internal static void Close()
    {
        Prefs.Close();
        LogOutput.Close();
    }

    private static string Mix(Guid program, Guid engine)
    {
        Span<byte> a = stackalloc byte[16], b = stackalloc byte[16];
        program.TryWriteBytes(a);
        engine.TryWriteBytes(b);
        for (var i = 0; i < a.Length; i++)
            a[i] ^= b[i];
        return Convert.ToHexStringLower(a);
    }

    /// <summary>A folder that takes no file yet may do so by the time an account is made.</summary>
    private static void FindDevice()
    {
        var file = Path.Combine(DataFolder, "device");
        try
        {
            if (File.Exists(file) && Guid.TryParseExact(File.ReadAllText(file), "N", out var known))
                device = known.ToString("N");
            else
                SafeFile.Write(file, Encoding.ASCII.GetBytes(device));
            isDeviceKept = true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the device has no lasting id: {error.Message}");
        }
    }

    private static string FindModel()
    {
        const string name = "/sys/devices/virtual/dmi/id/product_name";
        try
        {
            if (File.Exists(name) && File.ReadAllText(name).Trim() is { Length: > 0 } model)
                return model;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Some systems hide it.
        }
        return $"{RuntimeInformation.RuntimeIdentifier} computer";
    }

    private static string FindLanguage()
    {
        // The process runs in the invariant culture, so the framework does not know.
        if (System.OperatingSystem.IsWindows())
        {
            Span<char> name = stackalloc char[85];
            return GetUserDefaultLocaleName(name, name.Length) is var length and > 1 ? name[..(length - 1)].ToString() : "en";
        }
        foreach (var variable in (ReadOnlySpan<string>)["LC_ALL", "LC_MESSAGES", "LANG"])
            if (Environment.GetEnvironmentVariable(variable) is { Length: > 0 } value)
                return value.Split('.', '@')[0].Replace('_', '-') is var language && language is "C" or "POSIX" ? "en" : language;
        return "en";
    }

    [LibraryImport("kernel32.dll", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int GetUserDefaultLocaleName(Span<char> name, int length);
}
