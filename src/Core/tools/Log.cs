using System.Collections.Concurrent;

namespace Quorvex;

public enum LogLevel { Log, Warning, Error }

/// <summary>
/// Where everything writes its messages, from any thread. The running program decides where they go by setting
/// <see cref="Sink"/>, which must stand calls from any thread too.
/// </summary>
public static class Log
{
    private static readonly ConcurrentDictionary<string, bool> Said = new();

    public static Action<LogLevel, string> Sink { get; set; } = (level, text) => Console.Error.WriteLine($"{level}: {text}");

    public static void Write(string text) => Sink(LogLevel.Log, text);
    public static void Warning(string text) => Sink(LogLevel.Warning, text);
    public static void Error(string text) => Sink(LogLevel.Error, text);

    /// <summary>For mistakes in the game's data, which readers meet again at every call.</summary>
    public static void ErrorOnce(string text)
    {
        if (Said.TryAdd(text, true)) Error(text);
    }
}
