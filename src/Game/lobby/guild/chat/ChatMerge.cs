using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>Brings the messages that are shown up to date with those that the server has, and touches no other.</summary>
/// <param name="cache">What is shown, the oldest first.</param>
/// <param name="inserted">Told the place and number of new ones.</param>
/// <param name="removed">Told the place and number of those that have gone.</param>
internal sealed class ChatMerge(List<ChatModel> cache, Action<int, int> inserted, Action<int, int> removed)
{
    /// <summary>Done requests that the server may still send.</summary>
    private readonly HashSet<(EGuildChatType, DateTime)> expired = [];

    public void Merge(List<CGuildChatBase> chats, ChatModelStatus status)
    {
        chats.Sort(Compare);
        var (at, next) = (0, 0);
        while (at < cache.Count || next < chats.Count)
        {
            var order = at == cache.Count ? 1 : next == chats.Count ? -1 : Compare(cache[at].Value, chats[next]);
            if (order == 0) cache[at++].Update(chats[next++]);
            else if (order < 0) Remove(at, next < chats.Count ? chats[next] : null);
            else next = Insert(chats, next, ref at, status);
        }
    }

    public void Expire(int at)
    {
        expired.Add(KeyOf(cache[at].Value));
        cache.RemoveAt(at);
        removed(at, 1);
    }

    public void Clear()
    {
        expired.Clear();
        cache.Clear();
    }

    /// <summary>By date. The marker of the news stands before the message that has its date.</summary>
    private static int Compare(CGuildChatBase one, CGuildChatBase other)
    {
        var dates = one.Date.CompareTo(other.Date);
        return dates != 0 ? dates : RankOf(one) - RankOf(other);
    }

    private static int RankOf(CGuildChatBase chat) => chat.Type == EGuildChatType.LatestNews ? -1 : (int)chat.Type;
    private static (EGuildChatType, DateTime) KeyOf(CGuildChatBase chat) => (chat.Type, chat.Date);

    private void Remove(int at, CGuildChatBase? next)
    {
        var end = at + 1;
        while (end < cache.Count && (next is null || Compare(cache[end].Value, next) < 0))
            end++;
        cache.RemoveRange(at, end - at);
        removed(at, end - at);
    }

    private int Insert(List<CGuildChatBase> chats, int next, ref int at, ChatModelStatus status)
    {
        var from = at;
        for (; next < chats.Count && (at == cache.Count || Compare(cache[at].Value, chats[next]) > 0); next++)
        {
            if (expired.Contains(KeyOf(chats[next])))
                continue;
            var model = ChatModel.CreateModel(chats[next], status);
            if (model.Status == ChatModelStatus.Expired)
                expired.Add(KeyOf(chats[next]));
            else
                cache.Insert(at++, model);
        }
        if (at > from)
            inserted(from, at - from);
        return next;
    }
}
