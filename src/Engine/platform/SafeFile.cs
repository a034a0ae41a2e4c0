namespace Quorvex;

/// <summary>Files that are whole at any time, whenever the program is killed, and that only the user can read.</summary>
public static class SafeFile
{
    /// <summary>Writes aside, brings the bytes to the disk, then puts the new file in the place of the old one.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        var aside = path + ".new";
        // Left by a killed run, perhaps with other rights.
        File.Delete(aside);
        using (var stream = new FileStream(aside, Private(FileMode.CreateNew)))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        File.Move(aside, path, overwrite: true);
    }

    internal static FileStreamOptions Private(FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write, Share = FileShare.ReadWrite | FileShare.Delete };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }
}
