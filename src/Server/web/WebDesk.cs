using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Quorvex.Server;

/// <summary>What web requests share: the reading of their body, and work for the thread that owns the accounts.</summary>
public sealed class WebDesk(World world, Inbox inbox)
{
    private const int LongestBody = 4096;

    public World World => world;

    /// <summary>Null where there is no JSON of a decent size.</summary>
    public static async Task<JsonElement?> Read(HttpRequest request)
    {
        // Pages in a browser cannot send this type to another server without asking.
        if (request.ContentLength is null or > LongestBody || !request.HasJsonContentType()) return null;
        try
        {
            using var body = await JsonDocument.ParseAsync(request.Body);
            return body.RootElement.ValueKind == JsonValueKind.Object ? body.RootElement.Clone() : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Answers when all that was changed is on the disk; with nothing if the work has failed.</summary>
    public Task<T?> Ask<T>(Func<T> work)
    {
        var answer = new TaskCompletionSource<T?>(TaskCreationOptions.RunContinuationsAsynchronously);
        inbox.Add(() =>
        {
            T? result = default;
            var isDone = world.Do(() => result = work());
            world.AfterCommit(() => answer.SetResult(isDone ? result : default));
        });
        return answer.Task;
    }
}
