using System.Text;

namespace Quorvex.Game;

/// <summary>Keeps achievements with their dates in the profile's folder, where other programs can read them.</summary>
public sealed class AchievementFile : IPlatformAchievements
{
    private Dictionary<string, DateTime> dates = [];
    private Task writing = Task.CompletedTask;

    public static string Path => System.IO.Path.Combine(Platform.DataFolder, "achievements.json");

    public void SignIn(Action<bool> answer) => answer(true);

    public void Load(Action<IReadOnlyCollection<string>> answer)
    {
        try
        {
            // What is damaged comes again: the game reports all that is missing here.
            if (File.Exists(Path) && Json.TryRead<Dictionary<string, DateTime>>(File.ReadAllText(Path), out var read))
                dates = read;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"achievements cannot be read: {error.Message}");
        }
        answer(dates.Keys);
    }

    public void Report(string id, Action<bool> answer)
    {
        dates.TryAdd(id, Lookups.UtcNow);
        var (path, bytes) = (Path, Encoding.UTF8.GetBytes(Json.Write(dates)));
        // One after the other, or an older list could replace a newer one.
        writing = writing.ContinueWith(_ =>
        {
            var isKept = TryWrite(path, bytes);
            Engine.Post(() => answer(isKept));
        }, TaskScheduler.Default);
    }

    private static bool TryWrite(string path, byte[] bytes)
    {
        try
        {
            SafeFile.Write(path, bytes);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"achievements cannot be kept: {error.Message}");
            return false;
        }
    }
}
