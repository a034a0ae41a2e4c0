/*
 * Fills the process-wide client store for one test and puts the shared state back afterwards. The
 * constructor redirects the log and loads the records; the static methods then change the sheet,
 * the player or the clock while the test runs. A test class holds one instance and has to dispose
 * it, or its clock, player and log reach the next test.
 */
using System.Collections.Concurrent;
using System.Globalization;

namespace Core.Tests;

/// <summary>
/// The client's one store with some records, and a clock that stands. Tests with it belong to the collection
/// <see cref="Name"/>, which runs one after the other.
/// </summary>
internal sealed class ClientStore : IDisposable
{
    public const string Name = "the client's store";

    /// <summary>
    /// Field initializers run before the constructor's body, so this still gets the sink that was
    /// set before.
    /// </summary>
    private readonly Action<LogLevel, string, string> sink = Log.Sink;

    public ClientStore(params (string Category, int Id, (string Name, CoreValue Value)[] Fields)[] records)
    {
        Log.Sink = (_, text, _) => Errors.Enqueue(text);
        Load(records);
    }

    /// <summary>
    /// Collects the text of every log call, whatever its level, from any thread.
    /// </summary>
    public ConcurrentQueue<string> Errors { get; } = [];

    public static void Load(params (string Category, int Id, (string Name, CoreValue Value)[] Fields)[] records) =>
        Assert.True(CoreObjectProxyManager.Instance.loadBinary(TestStore.Sheet(records)));

    /// <summary>Signs a player in.</summary>
    public static AutoGen.Account SignIn(params (string Name, CoreValue Value)[] fields)
    {
        // The number -1 asks for an account that comes from no sheet.
        var account = CoreObjectProxyManager.Instance.getCoreObject<AutoGen.Account>(-1)!;
        account.setAttributes(fields.Select(field => KeyValuePair.Create(field.Name, field.Value)));
        return Lookups.Account = account;
    }

    public static void SetTime(string utc) => Lookups.Clock = new StoppedClock(Date(utc));
    public static int Unix(string utc) => (int)Date(utc).ToUnixTimeSeconds();

    public void Dispose()
    {
        Log.Sink = sink;
        Lookups.Clock = TimeProvider.System;
        Lookups.Account = null;
        Lookups.GameConfigID = 0;
        Lookups.Locale = "en_us";
        Lookups.Pref = static _ => 0;
        CoreObjectProxyManager.Instance.unload();
    }

    /// <summary>
    /// A text without a zone is read as UTC, and a bare date as its midnight, so results do not
    /// depend on the machine.
    /// </summary>
    private static DateTimeOffset Date(string utc) => DateTimeOffset.Parse(utc, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);

    private sealed class StoppedClock(DateTimeOffset now) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => now;
    }
}
