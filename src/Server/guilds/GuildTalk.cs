using System.Text;
using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Server;

/// <summary>What stands in a guild's chat. Each text is a record of the guild that no sync carries; clients ask for all of them.</summary>
internal sealed class GuildTalk(World world, Guild guild)
{
    private const string Category = "GuildText", Kind = "Kind", Date = "Date", Text = "Text";

    /// <summary>More would not fit into one answer.</summary>
    private const int MostBytes = 56_000;

    private IEnumerable<CoreObjectProxy> Rows => world.OwnerOf(guild).Records.Values.Where(record => record.ID.Category == Category);

    /// <summary>
    /// From the oldest to the newest. Where they are too long together, the oldest are missing, but nothing that somebody still waits for.
    /// </summary>
    public List<string> Texts()
    {
        var left = MostBytes;
        return [.. Rows.OrderByDescending(IsOpen).ThenByDescending(DateOf)
            .TakeWhile(row => (left -= Encoding.UTF8.GetByteCount(row.getAttribute(Text).ToString()) + sizeof(int)) >= 0)
            .OrderBy(DateOf).Select(static row => row.getAttribute(Text).ToString())];
    }

    /// <summary>The messages of a class, the oldest first.</summary>
    public List<T> All<T>() where T : CGuildChatBase, new()
    {
        var kind = new T().Type;
        return [.. Rows.Where(row => KindOf(row) == kind).OrderBy(DateOf).Select(Read<T>)];
    }

    /// <summary>Says something now. Kind and second tell a message from the others, so each has a second of its own, and the newest the last.</summary>
    public void Add(CGuildChatBase message)
    {
        var date = Math.Max((int)Lookups.UnixNow, Rows.Select(DateOf).DefaultIfEmpty().Max() + 1);
        message.Date = DateTime.UnixEpoch.AddSeconds(date);
        var row = world.Changes.Add(world.OwnerOf(guild), Category);
        row.setAttribute(Kind, (int)message.Type);
        row.setAttribute(Date, date);
        row.setAttribute(Text, ToJsonString(message));
        Prune();
    }

    /// <summary>The clock was ahead and has been put right: what was said then is past.</summary>
    public void PullBack()
    {
        var latest = (int)Lookups.UnixNow;
        var rows = Rows.OrderByDescending(DateOf).ToList();
        // Many at once are ahead in any case, by a second each.
        if (rows.Count == 0 || DateOf(rows[0]) <= latest + KSGameConfigDataCenter.GConfig.GuildChatKeepCount) return;
        foreach (var row in rows)
        {
            if (DateOf(row) <= latest) return;
            var message = Read<CGuildChatBase>(row);
            message.Date = DateTime.UnixEpoch.AddSeconds(latest);
            row.setAttribute(Date, latest--);
            row.setAttribute(Text, ToJsonString(message));
        }
    }

    /// <summary>Whoever talks faster than seconds pass has to wait for them.</summary>
    public bool MaySay(int account) =>
        !All<CGuildChatMsg>().Exists(said => said.AccID == account && said.Date > Lookups.UtcNow.AddSeconds(Limits.SecondsAhead));

    /// <summary>What the server itself tells all members.</summary>
    public void Tell(int text, params string[] args) => Add(new CGuildSystem { StringID = text, Args = [.. args] });

    /// <summary>The message has changed.</summary>
    public void Put(CGuildChatBase message) => RowOf(message)?.setAttribute(Text, ToJsonString(message));

    public void Remove(CGuildChatBase message)
    {
        if (RowOf(message) is { } row) world.Changes.Remove(row);
    }

    /// <summary>Whoever has gone asks for nothing more.</summary>
    public void Forget(int account)
    {
        foreach (var asked in All<CGuildChatDonate>().Where(asked => asked.AccID == account))
            Remove(asked);
        foreach (var room in All<CGuildMatchInvite>().Where(room => room.RoomID == account))
            Remove(room);
    }

    private static int DateOf(CoreObjectProxy row) => row.getAttribute(Date).ToInt32();
    private static EGuildChatType KindOf(CoreObjectProxy row) => (EGuildChatType)row.getAttribute(Kind).ToInt32();
    private static T Read<T>(CoreObjectProxy row) where T : CGuildChatBase => (T)ToStructure([row.getAttribute(Text).ToString()])[0];

    private CoreObjectProxy? RowOf(CGuildChatBase message) =>
        Rows.FirstOrDefault(row => KindOf(row) == message.Type && DateTime.UnixEpoch.AddSeconds(DateOf(row)) == message.Date);

    /// <summary>The oldest go; what somebody still waits for stays longest.</summary>
    private void Prune()
    {
        var rows = Rows.ToList();
        foreach (var row in rows.OrderBy(IsOpen).ThenBy(DateOf).Take(rows.Count - KSGameConfigDataCenter.GConfig.GuildChatKeepCount))
            world.Changes.Remove(row);
    }

    private static bool IsOpen(CoreObjectProxy row) => KindOf(row) switch
    {
        EGuildChatType.Request or EGuildChatType.Match or EGuildChatType.Live => true,
        EGuildChatType.Donate => Read<CGuildChatDonate>(row) is var asked && asked.Number < asked.NumberMax,
        _ => false,
    };
}
