using System.Diagnostics;
using Quorvex;
using Tmds.DBus.Protocol;

namespace Engine.Tests;

/// <summary>The services of a desktop, on a bus of its own.</summary>
public sealed class SessionBusTests
{
    [Fact]
    public async Task The_desktop_shows_notifications_and_keeps_the_screen_bright()
    {
        using var daemon = Start();
        Assert.SkipWhen(daemon is null, "there is no dbus-daemon here");
        var address = (await daemon.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken))!;
        try
        {
            using var desktop = new DBusConnection(address);
            await desktop.ConnectAsync();
            var service = new Desk();
            desktop.AddMethodHandlers([service, new Saver(service)]);
            await desktop.RequestNameAsync("org.freedesktop.Notifications", RequestNameOptions.None);
            await desktop.RequestNameAsync("org.freedesktop.ScreenSaver", RequestNameOptions.None);

            using var connection = Connection(address);
            var bus = new SessionBus(connection, "Quorvex");
            bus.Notify("Your chest is open", "Something in it is knocking.");
            bus.KeepAwake(true);
            bus.KeepAwake(true);
            bus.KeepAwake(false);
            await bus.Finished;
            Assert.Equal(["Quorvex: Your chest is open / Something in it is knocking.", "Inhibit by Quorvex", "UnInhibit 7"], service.Asked);
        }
        finally
        {
            daemon.Kill();
        }
    }

    [Theory]
    [InlineData(null)]
    [InlineData("unix:path=/nowhere/bus")]
    public async Task Without_one_the_log_says_so_once(string? address)
    {
        var (sink, lines) = (Log.Sink, new List<string>());
        Log.Sink = (_, text, _) => lines.Add(text);
        try
        {
            using var connection = address is null ? null : Connection(address);
            var bus = new SessionBus(connection, "Quorvex");
            for (var i = 0; i < 3; i++)
                bus.Notify("Your chest is open", "");
            await bus.Finished;
            Assert.StartsWith("this desktop shows no notifications", Assert.Single(lines));
        }
        finally
        {
            Log.Sink = sink;
        }
    }

    private static DBusConnection Connection(string address) => new(new DBusConnectionOptions(address) { AutoConnect = true });

    private static Process? Start()
    {
        try
        {
            return Process.Start(new ProcessStartInfo("dbus-daemon", ["--session", "--nofork", "--print-address"]) { RedirectStandardOutput = true });
        }
        catch (System.ComponentModel.Win32Exception)
        {
            return null;
        }
    }

    private sealed class Desk : IPathMethodHandler
    {
        public List<string> Asked { get; } = [];
        public string Path => "/org/freedesktop/Notifications";
        public bool HandlesChildPaths => false;

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            var reader = context.Request.GetBodyReader();
            var program = reader.ReadString();
            reader.ReadUInt32();
            reader.ReadString();
            Asked.Add($"{program}: {reader.ReadString()} / {reader.ReadString()}");
            return Reply(context, 1);
        }
    }

    private sealed class Saver(Desk desk) : IPathMethodHandler
    {
        public string Path => "/org/freedesktop/ScreenSaver";
        public bool HandlesChildPaths => false;

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            var reader = context.Request.GetBodyReader();
            var isOn = context.Request.MemberAsString == "Inhibit";
            desk.Asked.Add(isOn ? $"Inhibit by {reader.ReadString()}" : $"UnInhibit {reader.ReadUInt32()}");
            return Reply(context, isOn ? 7 : null);
        }
    }

    private static ValueTask Reply(MethodContext context, uint? value)
    {
        using var writer = context.CreateReplyWriter(value is null ? null : "u");
        if (value is { } number) writer.WriteUInt32(number);
        context.Reply(writer.CreateMessage());
        return default;
    }
}
