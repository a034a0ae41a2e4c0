/*
 * Feeds ChatMerge with polls and compares two lists: cache, which the merge changes itself, and
 * rows, which changes only in the two callbacks. If the callbacks tell of each change at the right
 * place, both hold the same models in the same order.
 */
using Quorvex;
using Quorvex.Game;
using static Quorvex.KSGuildChatCenter;

namespace Game.Tests;

/// <summary>The chat's list as rows see it: told of what comes and goes, and of nothing else.</summary>
public sealed class ChatMergeTests
{
    private static readonly DateTime Noon = new(2027, 1, 8, 12, 0, 0, DateTimeKind.Utc);

    private readonly List<ChatModel> cache = [];

    /// <summary>What a list shows that only hears of changes.</summary>
    private readonly List<ChatModel?> rows = [];
    private readonly ChatMerge merge;
    private int changes;

    /// <summary>
    /// New rows come in as null and Fill gives them their message, so cache must already hold the
    /// change when a callback runs.
    /// </summary>
    public ChatMergeTests() => merge = new(cache, (at, count) =>
    {
        rows.InsertRange(at, Enumerable.Repeat<ChatModel?>(null, count));
        Fill();
    }, (at, count) =>
    {
        rows.RemoveRange(at, count);
        Fill();
    });

    [Fact]
    public void Whatever_comes_and_goes_each_row_keeps_its_message()
    {
        var random = new Random(5);
        for (var poll = 0; poll < 500; poll++)
        {
            // The news marker has the date of the message below it.
            List<CGuildChatBase> chats = [.. Enumerable.Range(0, 12).Where(_ => random.Next(3) > 0).Select(static second => Said(second))];
            if (random.Next(2) > 0 && chats.Count > 0)
                chats.Add(new(EGuildChatType.LatestNews) { Date = chats[random.Next(chats.Count)].Date });
            // False sorts before true, so a news marker comes ahead of the message with the same
            // date.
            var expected = chats.OrderBy(static chat => chat.Date).ThenBy(static chat => chat.Type != EGuildChatType.LatestNews).ToList();
            // Has to be worked out before the merge changes cache; these models must still be
            // there afterwards.
            var kept = cache.Where(model => chats.Exists(chat => (chat.Type, chat.Date) == (model.Value.Type, model.Value.Date))).ToList();

            random.Shuffle(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(chats));
            merge.Merge([.. chats], ChatModelStatus.New);
            Assert.Equal(expected, cache.Select(static model => model.Value));
            Assert.Equal<ChatModel?>(cache, rows);
            Assert.Empty(kept.Except(cache));

            changes = 0;
            // The same chats once more, so no callback may run.
            merge.Merge(chats, ChatModelStatus.New);
            Assert.Equal(0, changes);
        }
    }

    [Fact]
    public void A_request_that_is_done_does_not_come_back()
    {
        merge.Merge([Said(1), Asked(2, 3)], ChatModelStatus.New);
        merge.Expire(1);
        merge.Merge([Said(1), Asked(2, 5), Asked(3, 5), Asked(4, 0)], ChatModelStatus.New);
        // Second 2 was expired and stays away, second 3 is full with 5 of 5, and second 4 is still
        // open with 0 of 5.
        Assert.Equal([1, 4], cache.Select(static model => (model.Value.Date - Noon).TotalSeconds));
    }

    private static CGuildChatMsg Said(int second) => new() { Date = Noon.AddSeconds(second) };

    private static CGuildChatDonate Asked(int second, int number) => new() { Date = Noon.AddSeconds(second), Number = number, NumberMax = 5 };

    /// <summary>Only new rows take a message.</summary>
    private void Fill()
    {
        changes++;
        for (var i = 0; i < rows.Count; i++)
            rows[i] ??= cache[i];
    }
}
