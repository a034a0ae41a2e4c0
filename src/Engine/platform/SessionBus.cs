using Tmds.DBus.Protocol;

namespace Quorvex;

/// <summary>
/// Services of a Linux desktop. Nobody waits for them: they are asked one after the other on a thread of the pool. What this
/// desktop lacks stands once in the log.
/// </summary>
/// <param name="connection">Connects by itself when it is first used; null where there is no bus.</param>
/// <param name="program">The name that the desktop shows.</param>
/// <param name="icon">The program's icon: red, green, blue and opacity, a byte each.</param>
internal sealed class SessionBus(DBusConnection? connection, string program, byte[]? icon = null)
{
    private const string Notifications = "org.freedesktop.Notifications", ScreenSaver = "org.freedesktop.ScreenSaver";

    private readonly HashSet<string> missing = [];
    private Task last = Task.CompletedTask;
    private uint? inhibition;

    /// <summary>Ends when all that was asked for has been answered.</summary>
    public Task Finished => last;

    public void Notify(string title, string text) =>
        Ask("this desktop shows no notifications", bus => bus.CallMethodAsync(Notification(bus, title, text)));

    /// <summary>The desktop ends it by itself when the program does.</summary>
    public void KeepAwake(bool isOn) => Ask("this desktop may darken the screen during a battle", async bus =>
    {
        if (isOn)
            inhibition ??= await bus.CallMethodAsync(Inhibit(bus), static (message, _) =>
            {
                var reader = message.GetBodyReader();
                return reader.ReadUInt32();
            }, null).ConfigureAwait(false);
        else if (inhibition is { } cookie)
        {
            inhibition = null;
            await bus.CallMethodAsync(UnInhibit(bus, cookie)).ConfigureAwait(false);
        }
    });

    private void Ask(string without, Func<DBusConnection, Task> question)
    {
        var before = last;
        last = Task.Run(async () =>
        {
            await before.ConfigureAwait(false);
            try
            {
                if (connection is null) Miss(without, "it has no session bus");
                else await question(connection).ConfigureAwait(false);
            }
            catch (Exception error) when (error is DBusExceptionBase or IOException or InvalidOperationException)
            {
                Miss(without, error.Message);
            }
        });
    }

    private void Miss(string without, string reason)
    {
        if (missing.Add(without))
            Log.Write($"{without}: {reason}");
    }

    private MessageBuffer Notification(DBusConnection bus, string title, string text)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Notifications, "/org/freedesktop/Notifications", Notifications, "Notify", "susssasa{sv}i");
        writer.WriteString(program);
        writer.WriteUInt32(0); // replaces none
        writer.WriteString("");
        writer.WriteString(title);
        writer.WriteString(text);
        writer.WriteArray(Array.Empty<string>());
        var hints = new Dictionary<string, VariantValue> { ["sound-name"] = "message-new-instant" };
        if (icon is not null)
        {
            const int Side = Window.IconSide, Channels = 4, Bits = 8;
            hints["image-data"] = VariantValue.Struct(Side, Side, Side * Channels, true, Bits, Channels, VariantValue.Array(icon));
        }
        writer.WriteDictionary(hints);
        writer.WriteInt32(-1); // stays as long as the desktop likes
        return writer.CreateMessage();
    }

    private MessageBuffer Inhibit(DBusConnection bus)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(ScreenSaver, "/org/freedesktop/ScreenSaver", ScreenSaver, "Inhibit", "ss");
        writer.WriteString(program);
        writer.WriteString("A battle is on");
        return writer.CreateMessage();
    }

    private static MessageBuffer UnInhibit(DBusConnection bus, uint cookie)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(ScreenSaver, "/org/freedesktop/ScreenSaver", ScreenSaver, "UnInhibit", "u");
        writer.WriteUInt32(cookie);
        return writer.CreateMessage();
    }
}
