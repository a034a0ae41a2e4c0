using System.Buffers;
using System.Net.Sockets;

namespace Quorvex.Server;

/// <summary>
/// What a session sends. Frames gather here while requests run and leave after the commit; a slow reader never holds up the
/// server.
/// </summary>
public sealed class Outbox(Socket socket)
{
    private readonly ByteWriter gathered = new();
    private readonly Lock gate = new();
    private ArrayBufferWriter<byte> waiting = new(), leaving = new();
    private bool isSending, isLast;

    /// <summary>The bytes that have not been handed to the socket.</summary>
    public int Length => gathered.Length;

    public void Add(ReadOnlySpan<byte> frame) => gathered.Bytes(frame);

    public void Truncate(int length) => gathered.Truncate(length);

    /// <param name="andClose">Closes behind the last byte.</param>
    public void Flush(bool andClose)
    {
        lock (gate)
        {
            waiting.Write(gathered.Written);
            gathered.Truncate(0);
            isLast |= andClose;
            if (waiting.WrittenCount > Limits.WaitingBytes) socket.Dispose();
            if (isSending) return;
            isSending = true;
        }
        _ = Send();
    }

    private async Task Send()
    {
        try
        {
            bool isEnd;
            while (Next(out isEnd) is { Length: > 0 } bytes)
                for (var left = bytes; left.Length > 0;)
                    left = left[await socket.SendAsync(left).ConfigureAwait(false)..];
            if (isEnd) socket.Shutdown(SocketShutdown.Send);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            socket.Dispose();
        }
    }

    /// <param name="isEnd">All is gone, and nothing more will come.</param>
    private ReadOnlyMemory<byte> Next(out bool isEnd)
    {
        lock (gate)
        {
            leaving.ResetWrittenCount();
            (waiting, leaving) = (leaving, waiting);
            isSending = leaving.WrittenCount > 0;
            isEnd = isLast && !isSending;
            return leaving.WrittenMemory;
        }
    }
}
