using System.Buffers.Binary;
using System.Collections.Frozen;
using System.Security.Cryptography;

namespace Quorvex.Server;

/// <summary>
/// After a loss the client sends some requests again, not knowing whether the first one took effect. If it did, only its
/// answer goes out once more, with what has changed since.
/// </summary>
public sealed partial class Session
{
    private const string Last = "LastAnswer", Request = "Request", Frames = "Frames";

    /// <summary>Before a frame that never had a sync.</summary>
    private const char Whole = '!';

    private static readonly FrozenSet<short> SentAgain = new Operation[]
    {
        Up.NetUnlockChest, Up.NetSynthesis, Up.NetGetLoginReward, Up.NetLeagueCreate, Up.NetLeagueJoin, Up.NetLeagueGetReward,
        Up.NetFinishAchievement, Up.NetAchievementReceiveReward, Up.NetRecommendReceive, Up.NetMailReceive, Up.NetRedeemCode,
        Up.NetGuildCreate, Up.NetGuildJoin, Up.NetGuildDrop, Up.NetAllowJoinGuild, Up.NetGuildChangeRole,
        Up.NetGuildDonateRequest, Up.NetGuildDonate, Up.NetGuildDonateReceive, Up.NetGuildChestReceive, Up.NetGuildShare,
    }.Select(request => request.Number).ToFrozenSet();

    private readonly ByteWriter packed = new();

    /// <summary>The answer of the running request, without its syncs; none where nobody would send it again.</summary>
    private List<string>? noted;
    private MultiCoreObjectProxySync? lastSync;

    // These belong to the receiving thread.
    private string? mark;
    private long second;
    private int inSecond;

    private Message? Unpack(ReadOnlySpan<byte> body)
    {
        var number = body.Length < 2 ? (short)0 : BinaryPrimitives.ReadInt16LittleEndian(body);
        var now = Environment.TickCount64 / 1000;
        if (now != second) (second, inSecond) = (now, 0);
        if (isClosing || ++inSecond > Limits.RequestsEachSecond * world.Matches.Pace) throw new InvalidDataException("nobody plays so fast");
        // A hash, for some requests hold passwords.
        mark = SentAgain.Contains(number) ? Convert.ToHexStringLower(SHA256.HashData(body)) : null;
        return Net.Unpack(body);
    }

    private void Note(ReadOnlySpan<byte> frame, bool isAnswer)
    {
        if (lastSync is null)
        {
            if (isAnswer) noted!.Add(Whole + Convert.ToBase64String(frame[2..]));
            return;
        }
        packed.Truncate(0);
        MultiCoreObjectProxySync.Pack(packed, lastSync);
        lastSync = null;
        noted!.Add(Convert.ToBase64String(frame[2..^packed.Length]));
    }

    private bool TryRepeat(string? mark)
    {
        if (mark is null || !Me.LastAnswer.IsLost || Me.Secret(Last) is not { } last || last.getAttribute(Request).ToString() != mark) return false;
        foreach (var body in last.getAttribute(Frames).ToString().Split(' '))
        {
            packed.Truncate(0);
            packed.UInt16(0);
            packed.Bytes(Convert.FromBase64String(body.TrimStart(Whole)));
            if (!body.StartsWith(Whole)) MultiCoreObjectProxySync.Pack(packed, Sync());
            BinaryPrimitives.WriteUInt16LittleEndian(packed.Written, checked((ushort)(packed.Length - 2)));
            outbox.Add(packed.Written);
        }
        world.Speak(this);
        Me.LastAnswer.Tell(this);
        return true;
    }

    /// <summary>Keeps the answer beside what the request has done. Any other change means that nobody waits for the one before.</summary>
    private void Remember(string? mark)
    {
        if (player is null || Answers.IsForStrangers(request!) || !world.Changes.HasAny) return;
        world.Idlers.Keep(player);
        if (mark is null)
        {
            // Decks are saved beside everything else.
            if (request != Up.UpdateDeck) ForgetAnswer();
            return;
        }
        var last = world.Changes.Secret(player, Last);
        last.setAttribute(Request, mark);
        last.setAttribute(Frames, string.Join(' ', noted!));
        player.LastAnswer.Tell(this);
    }

    private void ForgetAnswer()
    {
        if (Me.Secret(Last) is { } last && last.getAttribute(Request).ToString().Length > 0) last.setAttribute(Request, "");
    }
}
