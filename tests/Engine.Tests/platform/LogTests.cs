using Quorvex;

namespace Engine.Tests;

public sealed class LogTests
{
    [Fact]
    public void Entries_of_all_threads_reach_the_file_at_once_and_listeners_on_the_main_thread()
    {
        var folder = Directory.CreateTempSubdirectory("quorvex-log-").FullName;
        var heard = new List<(LogEntry Entry, int Thread)>();
        void Listen(LogEntry entry) => heard.Add((entry, Environment.CurrentManagedThreadId));
        LogOutput.Deliver();
        LogOutput.Written += Listen;
        try
        {
            LogOutput.Open(folder);
            var other = new Thread(() => Log.Write("{0} from elsewhere"));
            other.Start();
            other.Join();
            Log.Exception(new InvalidOperationException("broken"));
            Assert.Empty(heard);
            Assert.Contains("Log: {0} from elsewhere\n", File.ReadAllText(Path.Combine(folder, "log.txt")), StringComparison.Ordinal);

            LogOutput.Deliver();
            Assert.Equal([(LogLevel.Log, "{0} from elsewhere"), (LogLevel.Exception, "InvalidOperationException: broken")],
                heard.Select(line => (line.Entry.Level, line.Entry.Text)));
            Assert.All(heard, line => Assert.Equal(Environment.CurrentManagedThreadId, line.Thread));
        }
        finally
        {
            LogOutput.Written -= Listen;
            LogOutput.Close();
            Directory.Delete(folder, recursive: true);
        }
    }
}
