namespace Quorvex.Game;

/// <summary>Hands reminders to the desktop when they are due. Once the program has ended, nobody is there who could.</summary>
public sealed class DesktopReminders : Component, IReminders
{
    private readonly List<(int ID, DateTime Due, string Title, string Text)> waiting = [];
    private int lastID;

    public int Schedule(TimeSpan delay, string title, string text)
    {
        lastID++;
        // People change windows every minute, and each time old offers would come again.
        if (delay > TimeSpan.Zero)
            waiting.Add((lastID, Lookups.UtcNow + delay, title, text));
        return lastID;
    }

    public void Cancel(int id) => waiting.RemoveAll(reminder => reminder.ID == id);

    protected override void OnFrame()
    {
        if (waiting.Count == 0)
            return;
        var now = Lookups.UtcNow;
        for (var i = 0; i < waiting.Count; i++)
        {
            if (waiting[i].Due > now)
                continue;
            Platform.Desktop.Notify(waiting[i].Title, waiting[i].Text);
            waiting.RemoveAt(i--);
        }
    }
}
