using System.Collections;
using System.Text;

namespace Quorvex;

/// <summary>
/// One exchange with a web server. A task yields it to wait for the end; disposing it aborts. Any number may run side by
/// side.
/// </summary>
public sealed class HttpRequest(string method, string address) : IEnumerator, IDisposable
{
    private const int ChunkSize = 64 << 10;

    private static HttpClient client = Client(new SocketsHttpHandler { UseCookies = false, ConnectTimeout = TimeSpan.FromSeconds(15) });

    private readonly Lock gate = new();
    private readonly CancellationTokenSource abort = new();
    private readonly Dictionary<string, string> answerHeaders = new(StringComparer.OrdinalIgnoreCase);
    private volatile bool done;
    private long length;
    private long received;
    private bool disposed;

    /// <summary>What carries the requests; tests put their own server here.</summary>
    public static void Use(HttpMessageHandler transport) => client = Client(transport);

    public string Method => method;
    public string Address => address;
    public Dictionary<string, string> Headers { get; } = [];
    public byte[]? Body { get; init; }

    /// <summary>For the whole exchange; zero is no limit.</summary>
    public TimeSpan TimeLimit { get; init; }

    /// <summary>Takes the answer's body; without one it is kept in <see cref="Bytes"/>.</summary>
    public DownloadHandler? Download { get; init; }

    public bool IsDone => done;

    /// <summary>The received part of the body, 0 to 1; 0 while its length is unknown.</summary>
    public float Progress => done && Error is null ? 1
        : Interlocked.Read(ref length) is var all and > 0 ? Math.Min(1, Interlocked.Read(ref received) / (float)all) : 0;

    /// <summary>The server's status, 0 before there is one.</summary>
    public int Status { get; private set; }

    /// <summary>Why there is no whole answer. A status that tells of a failure is none.</summary>
    public string? Error { get; private set; }

    public byte[] Bytes { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>A header of the answer, null when it has none of this name. They are there with the status.</summary>
    public string? Header(string name) => Status != 0 ? answerHeaders.GetValueOrDefault(name) : null;

    public HttpRequest Send()
    {
        _ = Task.Run(Exchange);
        return this;
    }

    /// <summary>After this the download handler is not called any more.</summary>
    public void Dispose()
    {
        lock (gate)
        {
            if (disposed)
                return;
            disposed = true;
            abort.Cancel();
        }
    }

    object? IEnumerator.Current => null;
    bool IEnumerator.MoveNext() => !done;
    void IEnumerator.Reset() => throw new NotSupportedException();

    private static HttpClient Client(HttpMessageHandler transport) =>
        new(transport, disposeHandler: false) { Timeout = Timeout.InfiniteTimeSpan };

    private async Task Exchange()
    {
        try
        {
            if (TimeLimit > TimeSpan.Zero)
                abort.CancelAfter(TimeLimit);
            using var message = Message();
            using var answer = await client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, abort.Token).ConfigureAwait(false);
            foreach (var (name, values) in answer.Headers.NonValidated.Concat(answer.Content.Headers.NonValidated))
                answerHeaders[name] = values.ToString();
            Status = (int)answer.StatusCode;
            Interlocked.Exchange(ref length, answer.Content.Headers.ContentLength ?? 0);
            using var body = await answer.Content.ReadAsStreamAsync(abort.Token).ConfigureAwait(false);
            await Receive(body).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            Error = disposed ? "aborted" : "the time limit has passed";
        }
        catch (Exception error)
        {
            // The download handler is the caller's code: whatever it throws ends this exchange only.
            Error = error.Message;
        }
        done = true;
    }

    private HttpRequestMessage Message()
    {
        var message = new HttpRequestMessage(new HttpMethod(method), address);
        if (Body is not null)
            message.Content = new ByteArrayContent(Body);
        foreach (var (name, value) in Headers)
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        return message;
    }

    private async Task Receive(Stream body)
    {
        using var kept = Download is null ? new MemoryStream() : null;
        var buffer = Download?.Buffer ?? new byte[ChunkSize];
        Call(() => Download?.ReceiveContentLength(length));
        while (await body.ReadAsync(buffer, abort.Token).ConfigureAwait(false) is var count and > 0)
        {
            Interlocked.Add(ref received, count);
            kept?.Write(buffer, 0, count);
            var goOn = true;
            Call(() => goOn = Download?.ReceiveData(buffer, count) ?? true);
            if (!goOn)
                throw new IOException("the receiver stopped the download");
        }
        Call(() => Download?.CompleteContent());
        Bytes = kept?.ToArray() ?? [];
    }

    private void Call(Action handler)
    {
        lock (gate)
        {
            abort.Token.ThrowIfCancellationRequested();
            handler();
        }
    }
}
