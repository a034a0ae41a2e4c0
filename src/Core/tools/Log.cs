using System.Collections.Concurrent;

namespace Quorvex;

public enum LogLevel { Log, Warning, Error, Exception }

/// <summary>
/// Where everything writes its messages, from any thread. The running program decides where they go by setting
/// <see cref="Sink"/>, which must stand calls from any thread too.
/// </summary>
public static class Log
{
    private static readonly ConcurrentDictionary<string, bool> Said = new();

    /// <summary>Takes level, text and, for exceptions, the stack.</summary>
    public static Action<LogLevel, string, string> Sink { get; set; } =
        (level, text, stack) => Console.Error.WriteLine($"{level}: {text}{(stack.Length == 0 ? "" : "\n" + stack)}");

    public static void Write(string text) => Sink(LogLevel.Log, text, "");
    public static void Warning(string text) => Sink(LogLevel.Warning, text, "");
    public static void Error(string text) => Sink(LogLevel.Error, text, "");
    public static void Exception(Exception exception) =>
        Sink(LogLevel.Exception, $"{exception.GetType().Name}: {exception.Message}", exception.ToString());

    /// <summary>For mistakes in the game's data, which readers meet again at every call.</summary>
    public static void ErrorOnce(string text)
    {
        if (Said.TryAdd(text, true)) Error(text);
    }
}
