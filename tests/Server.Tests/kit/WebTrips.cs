using System.Net.Http;

namespace Server.Tests;

/// <summary>Counts what the game has asked by HTTP and not heard yet.</summary>
internal sealed class WebTrips() : DelegatingHandler(new SocketsHttpHandler { UseCookies = false })
{
    private int open;

    public bool Any => Volatile.Read(ref open) > 0;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        Interlocked.Increment(ref open);
        try
        {
            return await base.SendAsync(request, cancellationToken);
        }
        finally
        {
            Interlocked.Decrement(ref open);
        }
    }
}
