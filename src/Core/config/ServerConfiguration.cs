using System.Text.Json;

namespace Quorvex;

/// <summary>The document by which the operators move the login and lobby servers to another host.</summary>
public sealed record ServerConfiguration
{
    /// <summary>Replaces the built-in hosts unless it is empty.</summary>
    public string? DeliveredIP { get; init; }
    public string? OverrideSocialProductName { get; init; }

    /// <summary>The version that a store is reviewing; it uses <see cref="InReviewServerIP"/>.</summary>
    public string? InReviewVersion { get; init; }
    public string? InReviewServerIP { get; init; }

    /// <summary>Turns the review's own host on, on every platform.</summary>
    public bool InReviewRedirectAndroid { get; init; }

    /// <summary>Reads the JSON document; none where the text is something else.</summary>
    public static ServerConfiguration? Parse(string text)
    {
        try { return JsonSerializer.Deserialize<ServerConfiguration>(text); }
        catch (JsonException) { return null; }
    }

    /// <summary>The host for an application of this version, or none to keep the built-in ones.</summary>
    public string? HostFor(string version)
    {
        var inReview = InReviewRedirectAndroid && !string.IsNullOrEmpty(InReviewServerIP) && InReviewVersion == version;
        var host = inReview ? InReviewServerIP : DeliveredIP;
        return string.IsNullOrEmpty(host) ? null : host;
    }
}
