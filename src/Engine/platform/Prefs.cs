namespace Quorvex;

/// <summary>
/// What the program remembers between runs, by key. Changes reach the disk at <see cref="Save"/> and when the program
/// ends. A key read as another type than it was written gives the default. While no profile is open nothing is stored.
/// </summary>
public static class Prefs
{
    private static readonly HashSet<string> Secrets = [];
    private static PrefsFile open = new();
    private static PrefsFile secret = new();

    public static string Get(string key, string @default = "") => File(key).TryGet(key, out string value) ? value : @default;
    public static int Get(string key, int @default) => File(key).TryGet(key, out int value) ? value : @default;
    public static float Get(string key, float @default) => File(key).TryGet(key, out float value) ? value : @default;

    public static void Set(string key, string value) => File(key).Set(key, value);
    public static void Set(string key, int value) => File(key).Set(key, value);
    public static void Set(string key, float value) => File(key).Set(key, value);

    public static bool Has(string key) => File(key).Has(key);
    public static void Delete(string key) => File(key).Delete(key);

    public static void Save()
    {
        secret.Save();
        open.Save();
    }

    /// <summary>
    /// Keeps this key in a file of its own from now on, for credentials. A value that an earlier version kept among the
    /// others moves there at once.
    /// </summary>
    public static void Protect(string key)
    {
        if (Secrets.Add(key))
            Hide(key);
    }

    internal static void Open(string folder)
    {
        open = new PrefsFile(Path.Combine(folder, "preferences.json"));
        secret = new PrefsFile(Path.Combine(folder, "protected.json"));
        foreach (var key in Secrets)
            Hide(key);
    }

    internal static void Close()
    {
        Save();
        (open, secret) = (new(), new());
    }

    private static PrefsFile File(string key) => Secrets.Contains(key) ? secret : open;

    private static void Hide(string key)
    {
        if (!open.Has(key))
            return;
        secret.Move(key, open);
        Save();
    }
}
