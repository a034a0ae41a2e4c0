using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Quorvex.Server;

/// <summary>Keeps the links by which players invite others under short addresses. The same link always gets the same one.</summary>
public sealed class InvitationLinks(WebDesk desk)
{
    public const string Path = "/i/";

    private const int CodeLength = 16;

    /// <summary>Answers with the short address of a link.</summary>
    public async Task Keep(HttpContext context)
    {
        if ((await WebDesk.Read(context.Request))?.Member("longDynamicLink") is not { ValueKind: JsonValueKind.String } sent ||
            sent.GetString() is not { } link || !link.StartsWith("https://", StringComparison.Ordinal) || link.Length > Limits.LettersOfLink)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        var code = Secrets.HashOf(link)[..CodeLength];
        var isKept = await desk.Ask(() =>
        {
            if (Find(code) is null) desk.World.Changes.Set(new(Names.Link, $"{code}:{link}", 0), Limits.WebNames);
            return true;
        });
        if (isKept) await context.Response.WriteAsJsonAsync(new Dictionary<string, string> { ["shortLink"] = $"http://{context.Request.Host}{Path}{code}" });
        else context.Response.StatusCode = StatusCodes.Status500InternalServerError;
    }

    /// <summary>Gives the game the long link, and people in a browser a page. The client could not follow a redirect: the long link has no host.</summary>
    public async Task Tell(HttpContext context, string code)
    {
        if (code.Length != CodeLength || !code.All(char.IsAsciiHexDigitLower) || await desk.Ask(() => Find(code)) is not { } link)
            context.Response.StatusCode = StatusCodes.Status404NotFound;
        else if (!context.Request.Headers.Accept.ToString().Contains("text/html", StringComparison.Ordinal))
            await context.Response.WriteAsync(link);
        else
        {
            context.Response.ContentType = "text/html; charset=utf-8";
            await context.Response.WriteAsync($"""
                <!DOCTYPE html><html lang="en"><title>Quorvex</title>
                <body style="font:20px sans-serif;max-width:32em;margin:4em auto;color:#fff;background:#2a1a66">
                <h1>Somebody wants to play with you!</h1><p>Start Quorvex with this invitation, and you are friends at once:</p>
                <p><code>./play --link http://{Ports.Host}:{context.Connection.LocalPort}{Path}{code}</code></p></body></html>
                """);
        }
    }

    private string? Find(string code) => desk.World.Names.Starting(Names.Link, code + ":") is [var name, ..] ? name.Value[(code.Length + 1)..] : null;
}
