using System.Text.Json.Serialization;

namespace Quorvex.Server;

/// <summary>A mail as it is kept.</summary>
/// <param name="Number">Unix seconds times a million, and a number within the second.</param>
/// <param name="Title">Here and in <paramref name="Text"/>: what it says, or the number of a text in all languages.</param>
/// <param name="Gifts">Identities and how many of each.</param>
internal sealed record Letter(ulong Number, EMailType Type, string Title, string Text, Dictionary<string, int> Gifts)
{
    [JsonIgnore]
    public uint Seconds => (uint)(Number / Mailbox.Millionths);

    [JsonIgnore]
    public KSMailAttachment Attachment => new()
    {
        Attachment = [.. Gifts.Select(gift => new MailAttachment { CID = CoreID.FromCombined(gift.Key), Number = gift.Value })],
    };
}

/// <summary>The mails of a player, the newest first.</summary>
internal sealed class Mailbox(World world, Player player)
{
    public const ulong Millionths = 1_000_000;
    private const string Subject = "Mail";

    private readonly List<Letter> letters = (Memo.Read<Content>(player, Subject).Letters ?? Welcome(player)).ToList();
    private ulong newestSeen = Memo.Read<Content>(player, Subject).Seen;

    public IReadOnlyList<Letter> Letters => letters;

    /// <summary>So many the player has not seen yet, or not emptied.</summary>
    public int News => letters.Count(letter => letter.Gifts.Count > 0 || letter.Number > newestSeen);

    public void See()
    {
        if (letters.Count == 0 || letters[0].Number <= newestSeen) return;
        newestSeen = letters[0].Number;
        Keep();
    }

    public void Send(EMailType type, int title, int text, Dictionary<string, int> gifts)
    {
        var number = (ulong)Lookups.UnixNow * Millionths;
        if (letters.Count > 0) number = Math.Max(number, letters[0].Number + 1);
        letters.Insert(0, new(number, type, $"{title}", $"{text}", gifts));
        // What holds no gift goes first, and of the rest the oldest.
        while (letters.Count > KSGameConfigDataCenter.GConfig.MaxUserMailNum)
            letters.RemoveAt(letters.FindLastIndex(letter => letter.Gifts.Count == 0) is >= 0 and var plain ? plain : letters.Count - 1);
        Keep();
    }

    public void Remove(ulong number)
    {
        letters.RemoveAll(letter => letter.Number == number);
        Keep();
    }

    private void Keep() => Memo.Write(world, player, Subject, new Content { Letters = [.. letters], Seen = newestSeen });

    /// <summary>Three of each sort wait for whoever has not had mail yet.</summary>
    private static Letter[] Welcome(Player player)
    {
        var since = (ulong)player.Account.CreateDate * Millionths;
        return
        [
            new(since + 3, EMailType.EMT_ACTIVITY, "1501410005", "1501410006", new() { ["ChestConfig:520002000"] = 1 }),
            new(since + 2, EMailType.EMT_ACTIVITY, "1501410003", "1501410004", new() { [$"{Goods.GoldID}"] = 200, ["Item:140100101"] = 5 }),
            new(since + 1, EMailType.EMT_NOTICE, "1501410001", "1501410002", []),
        ];
    }

    private sealed record Content
    {
        public Letter[]? Letters { get; init; }

        /// <summary>The newest that the player has been shown.</summary>
        public ulong Seen { get; init; }
    }
}
