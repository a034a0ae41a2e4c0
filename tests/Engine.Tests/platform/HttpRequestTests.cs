using System.Collections;
using System.Net;
using Quorvex;

namespace Engine.Tests;

public sealed class HttpRequestTests : IDisposable
{
    public HttpRequestTests() => HttpRequest.Use(new Server());

    public void Dispose() => HttpRequest.Use(new SocketsHttpHandler());

    [Theory]
    [InlineData("GET", "https://test/echo", 200, null, "GET x=1 ")]
    [InlineData("POST", "https://test/echo", 200, null, "POST x=1 body")]
    [InlineData("GET", "https://test/missing", 404, null, "no such page")]
    [InlineData("GET", "https://test/broken", 0, "no route", "")]
    [InlineData("GET", "https://test/slow", 0, "the time limit has passed", "")]
    [InlineData("GET", "nonsense", 0, "*", "")]
    public void Every_exchange_ends_with_a_status_or_an_error(string method, string address, int status, string? error, string text)
    {
        using var request = new HttpRequest(method, address)
        {
            Body = method == "POST" ? "body"u8.ToArray() : null,
            Headers = { ["X"] = "1", ["Content-Type"] = "text/plain" },
            TimeLimit = address.EndsWith("slow", StringComparison.Ordinal) ? TimeSpan.FromMilliseconds(50) : TimeSpan.Zero,
        };
        Wait(request.Send());
        Assert.Equal((status, text), (request.Status, request.Text));
        if (error == "*") Assert.NotNull(request.Error);
        else Assert.Equal(error, request.Error);
        Assert.Equal(status == 200 ? "yes" : null, request.Header("x-served"));
    }

    [Fact]
    public void A_download_comes_in_the_callers_buffer_and_can_be_stopped()
    {
        var whole = new Collector(new byte[7], stopAfter: int.MaxValue);
        using var request = new HttpRequest("GET", "https://test/file") { Download = whole };
        Wait(request.Send());
        Assert.Equal((null, 1f, 100L, 100, true), (request.Error, request.Progress, whole.Announced, whole.Received.Count, whole.Completed));
        Assert.Equal(Server.File, whole.Received);
        Assert.Empty(request.Bytes);

        var part = new Collector(new byte[7], stopAfter: 20);
        using var stopped = new HttpRequest("GET", "https://test/file") { Download = part };
        Wait(stopped.Send());
        Assert.Equal((true, 21, false), (stopped.Error is not null, part.Received.Count, part.Completed));
    }

    [Fact]
    public void Disposing_aborts()
    {
        var request = new HttpRequest("GET", "https://test/slow").Send();
        request.Dispose();
        Wait(request);
        Assert.Equal("aborted", request.Error);
    }

    private static void Wait(HttpRequest request) =>
        Assert.True(SpinWait.SpinUntil(() => !((IEnumerator)request).MoveNext(), TimeSpan.FromMinutes(2)));

    private sealed class Collector(byte[] buffer, int stopAfter) : DownloadHandler(buffer)
    {
        public long Announced { get; private set; }
        public List<byte> Received { get; } = [];
        public bool Completed { get; private set; }

        public override void ReceiveContentLength(long length) => Announced = length;

        public override bool ReceiveData(byte[] data, int length)
        {
            Received.AddRange(data[..length]);
            return Received.Count < stopAfter;
        }

        public override void CompleteContent() => Completed = true;
    }

    private sealed class Server : HttpMessageHandler
    {
        public static readonly byte[] File = [.. Enumerable.Range(0, 100).Select(i => (byte)i)];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            switch (request.RequestUri!.AbsolutePath)
            {
                case "/echo":
                    var body = request.Content is null ? "" : await request.Content.ReadAsStringAsync(cancellationToken);
                    return new(HttpStatusCode.OK)
                    {
                        Content = new StringContent($"{request.Method} x={request.Headers.GetValues("X").Single()} {body}"),
                        Headers = { { "X-Served", "yes" } },
                    };
                case "/file":
                    return new(HttpStatusCode.OK) { Content = new ByteArrayContent(File) };
                case "/slow":
                    await Task.Delay(Timeout.Infinite, cancellationToken);
                    goto default;
                case "/broken":
                    throw new HttpRequestException("no route");
                default:
                    return new(HttpStatusCode.NotFound) { Content = new StringContent("no such page") };
            }
        }
    }
}
