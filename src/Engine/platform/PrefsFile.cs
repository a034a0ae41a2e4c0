/*
 * Holds settings in three tables, one per value type, and mirrors them to a JSON file. The
 * constructor loads the file; setting and deleting touch only memory and note the key in a set of
 * changes. Save reads the file again, lays the noted keys over it and writes the result, so keys
 * that another process saved survive. Setting a key first clears it from all tables, so that it
 * has one type at a time.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quorvex;

/// <summary>Values by key in one file, each of one type. Without a path they live in memory only.</summary>
internal sealed class PrefsFile
{
    private readonly string? path;
    /// <summary>
    /// Keys set or deleted since the last successful save; a deleted key stays here although no
    /// table holds it any more.
    /// </summary>
    private readonly HashSet<string> changed = [];
    private PrefsValues values = new();

    public PrefsFile(string? path = null)
    {
        this.path = path;
        try
        {
            if (path is not null)
                values = Read(path) ?? new();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{Path.GetFileName(path)} cannot be read: {error.Message}");
        }
    }

    public bool Has(string key) => values.Texts.ContainsKey(key) || values.Numbers.ContainsKey(key) || values.Floats.ContainsKey(key);

    public bool TryGet(string key, out string value) => values.Texts.TryGetValue(key, out value!);
    public bool TryGet(string key, out int value) => values.Numbers.TryGetValue(key, out value);
    public bool TryGet(string key, out float value) => values.Floats.TryGetValue(key, out value);

    public void Set(string key, string value) => Replace(key, values.Texts, value);
    public void Set(string key, int value) => Replace(key, values.Numbers, value);
    public void Set(string key, float value) => Replace(key, values.Floats, value);

    public void Delete(string key)
    {
        if (values.Remove(key))
            changed.Add(key);
    }

    /// <summary>Takes a key over from another file.</summary>
    public void Move(string key, PrefsFile from)
    {
        if (from.TryGet(key, out string text)) Set(key, text);
        else if (from.TryGet(key, out int number)) Set(key, number);
        else if (from.TryGet(key, out float part)) Set(key, part);
        // Does nothing if the key was in no table. Both files change only in memory here, so each
        // needs its own Save.
        from.Delete(key);
    }

    /// <summary>Brings only the own changes to the disk: another window of the same player may have saved others meanwhile.</summary>
    public void Save()
    {
        if (changed.Count == 0 || path is null)
            return;
        try
        {
            // With no file to merge into, because it is missing or was set aside, all of memory is
            // written and not just the changed keys.
            var stored = Read(path) ?? values;
            if (stored != values)
                foreach (var key in changed)
                    stored.Take(key, values);
            SafeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(stored, PrefsJson.Default.PrefsValues));
            // Memory now also shows what others have saved. A failed write skips this and the
            // clearing below, so the next Save tries the same keys again.
            values = stored;
            changed.Clear();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{Path.GetFileName(path)} cannot be saved: {error.Message}");
        }
    }

    private void Replace<T>(string key, Dictionary<string, T> table, T value)
    {
        // An equal value leaves the key unmarked, so it alone causes no write.
        if (table.TryGetValue(key, out var old) && EqualityComparer<T>.Default.Equals(old, value))
            return;
        // Without this, setting 5 over the text "a" would leave the key in two tables, and Take
        // would pick the old text.
        Delete(key);
        table[key] = value;
        changed.Add(key);
    }

    /// <summary>Null when nothing is stored, or what is damaged has been set aside.</summary>
    private static PrefsValues? Read(string path)
    {
        try
        {
            if (!File.Exists(path))
                return null;
            var read = JsonSerializer.Deserialize(File.ReadAllBytes(path), PrefsJson.Default.PrefsValues);
            // Valid JSON can still hold null for a table or a text, which the types here do not
            // allow, so that counts as damage too.
            if (read is { Texts: not null, Numbers: not null, Floats: not null } && !read.Texts.ContainsValue(null!))
                return read;
        }
        catch (JsonException)
        {
            // The message might quote a secret.
        }
        SetAside(path);
        return null;
    }

    private static void SetAside(string path)
    {
        var aside = path + ".damaged";
        try
        {
            File.Move(path, aside, overwrite: true);
            Log.Error($"{Path.GetFileName(path)} is damaged and was set aside as {Path.GetFileName(aside)}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{Path.GetFileName(path)} is damaged and cannot be set aside: {error.Message}");
        }
    }
}

internal sealed class PrefsValues
{
    public Dictionary<string, string> Texts { get; init; } = [];
    public Dictionary<string, int> Numbers { get; init; } = [];
    public Dictionary<string, float> Floats { get; init; } = [];

    /// <summary>
    /// The single | makes all three removals run; || would stop at the first table that held the
    /// key.
    /// </summary>
    public bool Remove(string key) => Texts.Remove(key) | Numbers.Remove(key) | Floats.Remove(key);

    /// <summary>Has the key as the others have it, or not at all.</summary>
    public void Take(string key, PrefsValues from)
    {
        // Comes first so that a key deleted in memory, which none of the lookups below finds, also
        // vanishes here.
        Remove(key);
        if (from.Texts.TryGetValue(key, out var text)) Texts[key] = text;
        else if (from.Numbers.TryGetValue(key, out var number)) Numbers[key] = number;
        else if (from.Floats.TryGetValue(key, out var part)) Floats[key] = part;
    }
}

[JsonSourceGenerationOptions(WriteIndented = true, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals)]
[JsonSerializable(typeof(PrefsValues))]
internal sealed partial class PrefsJson : JsonSerializerContext;
