using System.Buffers.Binary;
using System.Collections.Frozen;

namespace Quorvex.Server;

/// <summary>
/// A game that has lost an answer with its connection names the request at the next log-in, by its place among all that it has
/// sent, and asks again. What was done stays as it is: the game gets the kept answer, with what has changed since.
/// </summary>
public sealed partial class Session
{
    private const string Last = "LastAnswer", Number = "Number", Kind = "Kind", Frames = "Frames";

    /// <summary>In place of the number: the next request of this kind is the lost one.</summary>
    private const int Expected = -1;

    private const int LongestKept = 16 << 10;

    /// <summary>
    /// What players agree on for a match ends with the connection; receipts are known by themselves; secrets are not written down, and a
    /// new one is as good.
    /// </summary>
    private static readonly FrozenSet<Operation> Unkept = FrozenSet.Create<Operation>(
        Up.NetGuildMatchInvite, Up.NetGuildMatchInviteCancel, Up.NetGuildMatchInviteJoin, Up.NetworkSendBillingReceipt,
        Up.NetApplyAccountTransfer, Up.NetBuyShopNTDItem);

    private readonly ByteWriter packed = new(), notes = new();

    /// <summary>All that the running request has sent, without its syncs.</summary>
    private ByteWriter? noted;
    private MultiCoreObjectProxySync? lastSync;

    // These belong to the receiving thread.
    private int received;
    private long second;
    private int inSecond;

    private Message? Unpack(ReadOnlySpan<byte> body)
    {
        received++;
        if (body.Length > Limits.LongestRequest) throw new InvalidDataException("nobody asks for so much");
        var now = Environment.TickCount64 / 1000;
        if (now != second) (second, inSecond) = (now, 0);
        if (isClosing || ++inSecond > Limits.RequestsEachSecond * world.Matches.Pace || turns.Count > Limits.WaitingRequests * world.Matches.Pace)
            throw new InvalidDataException("nobody plays so fast");
        return Net.Unpack(body);
    }

    private void Note(ReadOnlySpan<byte> frame)
    {
        packed.Truncate(0);
        if (lastSync is not null) MultiCoreObjectProxySync.Pack(packed, lastSync);
        if (noted is { Length: <= LongestKept })
        {
            var body = frame[2..^packed.Length];
            noted.Bool(lastSync is not null);
            noted.UInt16((ushort)body.Length);
            noted.Bytes(body);
        }
        lastSync = null;
    }

    /// <summary>Keeps the answer beside what the request has done.</summary>
    private void Remember(int number)
    {
        if (player is null || Answers.IsForStrangers(request!) || !world.Changes.HasAny) return;
        world.Idlers.Notice(player);
        if (Answers.To(request!) is null || Unkept.Contains(request!)) return;
        var last = world.Changes.Secret(player, Last);
        last.setAttribute(Number, number);
        last.setAttribute(Kind, request!.Number);
        last.setAttribute(Frames, (IsChat && outcome == ErrorCode.SUCCEED) || noted!.Length > LongestKept ? "" : Convert.ToBase64String(noted.Written));
    }

    /// <summary>At a log-in: is the last answer the one that got lost?</summary>
    private void Expect(string? lost)
    {
        if (Me.Secret(Last) is not { } last) return;
        var number = last.getAttribute(Number).ToInt32();
        // One that was expected before may have got lost once more, on its way up.
        if (lost is not null && (number == Expected || lost == $"{number}")) last.setAttribute(Number, Expected);
        else world.Changes.Remove(last);
    }

    private bool TryRepeat(Message message, int number)
    {
        if (Me.Secret(Last) is not { } last || last.getAttribute(Number).ToInt32() != Expected || last.getAttribute(Kind).ToInt32() != request!.Number) return false;
        if (last.getAttribute(Frames).ToString() is { Length: > 0 } frames)
        {
            SendAgain(Convert.FromBase64String(frames));
        }
        else if (IsChat)
        {
            ShowChat(MyGuild is null ? ErrorCode.ERROR_UNAUTHORIZED : ErrorCode.SUCCEED);
        }
        else
        {
            // What has so much to tell only reads, and has been counted.
            Answer(message);
            world.Changes.Undo();
            mirror.Forget();
        }
        last.setAttribute(Number, number);
        return true;
    }

    private void SendAgain(ReadOnlySpan<byte> frames)
    {
        for (var reader = new ByteReader(frames); reader.Remaining > 0;)
        {
            var hasSync = reader.Bool();
            packed.Truncate(0);
            packed.UInt16(0);
            packed.Bytes(reader.Bytes(reader.UInt16()));
            if (hasSync) MultiCoreObjectProxySync.Pack(packed, Sync());
            BinaryPrimitives.WriteUInt16LittleEndian(packed.Written, checked((ushort)(packed.Length - 2)));
            outbox.Add(packed.Written);
        }
        lastSync = null;
        world.Speak(this);
    }

    /// <summary>The guild's chat is told as it is now.</summary>
    private bool IsChat => Answers.To(request!) == Down.NetGuildChatAck;
}
