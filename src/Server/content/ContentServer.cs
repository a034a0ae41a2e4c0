using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;

namespace Quorvex.Server;

/// <summary>
/// Serves the bundles by HTTP, and answers in place of the public services that tell a client where it is: a machine without a
/// network has nothing to wait for.
/// </summary>
public sealed class ContentServer : IDisposable
{
    private readonly WebApplication web;
    private readonly string country;
    private readonly List<ConnectionContext> open = [];
    private InvitationLinks? links;
    private Tournaments? tournaments;

    /// <param name="port">0 takes a free one.</param>
    /// <param name="country">Where all clients are.</param>
    /// <exception cref="IOException">The port is taken.</exception>
    public ContentServer(int port, string country)
    {
        this.country = country;
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, port, listen => listen.Use(Count)));
        web = builder.Build();
        web.Use(static (context, next) =>
        {
            // Clients ask this way whether a download can go on. The library answers so only where it would send the file.
            if (HttpMethods.IsHead(context.Request.Method) && context.Request.Headers.Range.Count > 0) context.Request.Method = HttpMethods.Get;
            return next(context);
        });
        web.UseStaticFiles(new StaticFileOptions { FileProvider = new BundleFiles(ContentFolder.Path), ServeUnknownFileTypes = true });
        web.Run(Answer);
        web.StartAsync().GetAwaiter().GetResult();
        Port = new Uri(web.Urls.First()).Port;
    }

    public int Port { get; }

    /// <summary>From now on it also answers what touches accounts.</summary>
    public void Open(WebDesk desk) => (links, tournaments) = (new(desk), new(desk));

    /// <summary>The system asks the program to end; the library listens to that in its place.</summary>
    public CancellationToken End => web.Lifetime.ApplicationStopping;

    public void Dispose() => web.StopAsync(new CancellationToken(canceled: true)).Wait();

    /// <summary>Has the oldest connection make room for a new one.</summary>
    private ConnectionDelegate Count(ConnectionDelegate next) => async connection =>
    {
        ConnectionContext? oldest = null;
        lock (open)
        {
            if (open.Count >= Limits.WebConnections)
            {
                oldest = open[0];
                open.RemoveAt(0);
            }
            open.Add(connection);
        }
        oldest?.Abort();
        try
        {
            await next(connection).ConfigureAwait(false);
        }
        finally
        {
            lock (open) open.Remove(connection);
        }
    };

    private Task Answer(HttpContext context)
    {
        switch (context.Request.Path.Value)
        {
            case "/": return Task.CompletedTask;
            case "/server_america.json": return context.Response.WriteAsync("{}");
            case "/place": return context.Response.WriteAsync($$"""{"country":"{{country}}","ip":"{{Ports.Host}}"}""");
            case "/v1/shortLinks" when links is not null && HttpMethods.IsPost(context.Request.Method): return links.Keep(context);
            case { } path when links is not null && path.StartsWith(InvitationLinks.Path, StringComparison.Ordinal):
                return links.Tell(context, path[InvitationLinks.Path.Length..]);
            case { } path when tournaments is not null && path.StartsWith(Tournaments.Path, StringComparison.Ordinal) && HttpMethods.IsPost(context.Request.Method):
                return tournaments.Answer(context, path[Tournaments.Path.Length..].Split('/'));
            default:
                context.Response.StatusCode = StatusCodes.Status404NotFound;
                return Task.CompletedTask;
        }
    }
}
