using System.Globalization;
using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Quorvex.Server;

/// <summary>
/// The tournaments that league matches belong to. Whoever wants to fight has a token, a session for each run of his game, and
/// enters first. This service knows no accounts, and keeps of tokens and sessions only their hashes.
/// </summary>
public sealed class Tournaments(WebDesk desk)
{
    public const string Path = "/v1/";

    private const string League = "league", Match = "-match";
    private const int PlayerLength = 16;

    /// <summary>What the views of a league tell its members.</summary>
    public static (string Tournament, string Match) IDsOf(int league) => ($"{League}{league}", $"{League}{league}{Match}");

    public async Task Answer(HttpContext context, string[] path)
    {
        var body = await WebDesk.Read(context.Request);
        var session = context.Request.Headers["Session-Id"].ToString();
        var (status, answer) = context.Request.Headers["X-Api-Key"] != WebServices.Key ? (StatusCodes.Status403Forbidden, null)
            : body is not { } sent ? (StatusCodes.Status400BadRequest, null)
            : await desk.Ask<(int, Dictionary<string, string>?)>(() => path switch
            {
                ["players", "register"] => Register(),
                ["players", "auth"] => LogIn(TextOf(sent, "playerToken")),
                ["tournaments", var id, "enter"] => (Enter(session, id, TextOf(sent, "accessKey")), null),
                ["matches", var id, "enter"] when id.EndsWith(Match, StringComparison.Ordinal) =>
                    (PlayerOf(session) is null ? StatusCodes.Status401Unauthorized : Find(id[..^Match.Length]) is null ? StatusCodes.Status404NotFound : StatusCodes.Status200OK, null),
                _ => (StatusCodes.Status404NotFound, null),
            });
        // Where the work has failed there is no status.
        context.Response.StatusCode = status == 0 ? StatusCodes.Status500InternalServerError : status;
        if (status == StatusCodes.Status200OK) await context.Response.WriteAsJsonAsync(answer ?? []);
    }

    private (int, Dictionary<string, string>?) Register()
    {
        var token = Secrets.New();
        desk.World.Changes.Set(new(Names.TournamentPlayer, Secrets.HashOf(token), 0), Limits.WebNames);
        return (StatusCodes.Status200OK, new() { ["playerToken"] = token });
    }

    /// <summary>The new session takes the place of the old one. It begins with the player, by whom it is found.</summary>
    private (int, Dictionary<string, string>?) LogIn(string token)
    {
        var player = Secrets.HashOf(token)[..PlayerLength];
        if (desk.World.Names.Find(Names.TournamentPlayer, Secrets.HashOf(token)) is null) return (StatusCodes.Status401Unauthorized, null);
        desk.World.Names.Starting(Names.TournamentSession, player).ForEach(desk.World.Changes.Remove);
        var session = player + Secrets.New();
        desk.World.Changes.Set(new(Names.TournamentSession, player + Secrets.HashOf(session), 0), Limits.WebNames);
        return (StatusCodes.Status200OK, new() { ["sessionId"] = session });
    }

    private int Enter(string session, string id, string accessKey)
    {
        if (PlayerOf(session) is not { } player) return StatusCodes.Status401Unauthorized;
        if (Find(id) is not { } league) return StatusCodes.Status404NotFound;
        if (league.Password != accessKey) return StatusCodes.Status403Forbidden;
        var entry = $"{id}:{player}";
        if (desk.World.Names.Find(Names.TournamentEntry, entry) is not null) return StatusCodes.Status409Conflict;
        desk.World.Changes.Set(new(Names.TournamentEntry, entry, 0), Limits.WebNames);
        return StatusCodes.Status200OK;
    }

    private string? PlayerOf(string session) =>
        session.Length > PlayerLength && desk.World.Names.Find(Names.TournamentSession, session[..PlayerLength] + Secrets.HashOf(session)) is not null
            ? session[..PlayerLength] : null;

    private LeagueBook? Find(string id) =>
        id.StartsWith(League, StringComparison.Ordinal) && int.TryParse(id[League.Length..], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
            ? new Leagues(desk.World).Book(number) : null;

    private static string TextOf(JsonElement body, string name) =>
        body.Member(name) is { ValueKind: JsonValueKind.String } text ? text.GetString()! : "";
}
