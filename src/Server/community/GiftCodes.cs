using System.Globalization;

namespace Quorvex.Server;

/// <summary>Codes that players type for a gift. They stand in a file of the server: everybody can read the data sheet.</summary>
public sealed class GiftCodes(World world)
{
    private const int TriesInMinute = 5, Minute = 60;

    private static readonly Lazy<Dictionary<string, Dictionary<string, int>>> Known = new(Read);

    private readonly Dictionary<int, Queue<long>> tries = [];

    /// <summary>The gift comes as mail, once an account.</summary>
    public ErrorCode Redeem(Player player, string typed)
    {
        var code = typed.Trim().ToUpperInvariant();
        if (!MayTry(player.ID)) return ErrorCode.ERROR_WAIT_FOR_MORE;
        if (!Known.Value.TryGetValue(code, out var gifts)) return ErrorCode.ERROR_DATA_NOT_FOUND;
        var used = $"{code}:{player.ID}";
        if (world.Names.Find(Names.GiftCode, used) is not null) return ErrorCode.ERROR_SHORT_OF_RESOURCE;
        world.Changes.Set(new(Names.GiftCode, used, player.ID));
        new Mailbox(world, player).Send(EMailType.EMT_REDEEM_CODE, KSGlobalString.MAIL_GIFT_CODE, KSGlobalString.MAIL_GIFT_CODE_TEXT, gifts);
        return ErrorCode.SUCCEED;
    }

    private bool MayTry(int account)
    {
        var now = Lookups.UnixNow;
        if (!tries.TryGetValue(account, out var last)) tries.Add(account, last = []);
        while (last.TryPeek(out var first) && Math.Abs(now - first) >= Minute)
            last.Dequeue();
        if (last.Count >= TriesInMinute) return false;
        last.Enqueue(now);
        return true;
    }

    /// <summary>A line is a code and its gifts: WELCOME Resources:140000001=300 Item:140100101=5.</summary>
    private static Dictionary<string, Dictionary<string, int>> Read()
    {
        using var codes = new StreamReader(typeof(GiftCodes).Assembly.GetManifestResourceStream("codes.txt")!);
        return codes.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(line => line.Split(' '))
            .ToDictionary(words => words[0], words => words.Skip(1).Select(gift => gift.Split('=')).ToDictionary(gift => gift[0], gift => int.Parse(gift[1], CultureInfo.InvariantCulture)));
    }
}
