using System.Security.Cryptography;
using System.Text;

namespace Quorvex.Game;

/// <summary>
/// Makes the links by which players invite others, and remembers who has invited this one until the server knows. A check
/// value tells links of the game from damaged ones.
/// </summary>
public sealed class KSDynamicLinksHandler : Component
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    /// <summary>How an invitation was sent.</summary>
    public enum InviteMethodType { Manual, Facebook, LINE, WeChat }

    [Only] public static KSDynamicLinksHandler? Instance { get; private set; }

    /// <summary>Somebody has invited the player.</summary>
    public Signal OnInvitationLinkEvent { get; } = new();

    /// <summary>The last link that was made, as short as it could be had.</summary>
    public string shortLink { get; private set; } = "";

    public static string GetInvitationUri(int myAccountId, InviteMethodType method)
    {
        var (inviter, way, time) = ($"{myAccountId}", method.ToString().ToLowerInvariant(), $"{Lookups.UnixNow}");
        var link = $"https://{QXFirebaseSettings.InvitationHost}?iv_{inviter}_sp_{way}_ts_{time}_v_{ComputeSaltedSha256Hash(inviter + way + time)}";
        return Services.Links?.Build(link, QXLocalization.Get(KSGlobalString.INVITE_TITLE)) ?? "";
    }

    /// <summary>Leaves its result in <see cref="shortLink"/>; without an answer of the server that is the long one.</summary>
    public IEnumerator GetShortInvitationUri(int myAccountId, InviteMethodType method)
    {
        shortLink = GetInvitationUri(myAccountId, method);
        var body = new Dictionary<string, object>
        {
            ["longDynamicLink"] = shortLink,
            ["suffix"] = new Dictionary<string, string> { ["option"] = "UNGUESSABLE" },
        };
        using var request = new HttpRequest("POST", $"{QXModuleManager.Settings.ServiceAddress}v1/shortLinks?key={QXFirebaseSettings.firebaseApiKey}")
        {
            Headers = { ["Content-Type"] = "application/json" },
            Body = Encoding.UTF8.GetBytes(Json.Write(body)),
            TimeLimit = Patience,
        }.Send();
        yield return request;
        if (request is { Error: null, Status: 200 } && Json.TryRead<ShortLinkHttpResponse>(request.Text, out var answer) && answer.shortLink.Length > 0)
            shortLink = answer.shortLink;
        else
            Log.Warning($"Unable to generate short dynamic links. isError={request.Error is not null}, responseCode={request.Status}");
    }

    /// <summary>Opens a link that the program was started with.</summary>
    public void Open(string address)
    {
        if (Services.Links is { } links)
            StartTask(links.Open(address));
    }

    protected override void OnCreate() => Services.Links?.Received.Add(OnDynamicLink);

    private static string ComputeSaltedSha256Hash(string data) => Convert.ToHexStringLower(
        SHA256.HashData(Encoding.UTF8.GetBytes(QXFirebaseSettings.hashPrefix + data + QXFirebaseSettings.hashSuffix)));

    private void OnDynamicLink(string link)
    {
        if (Uri.TryCreate(link, UriKind.Absolute, out var uri) && uri.Scheme == Uri.UriSchemeHttps && uri.Host == QXFirebaseSettings.InvitationHost)
            HandleInvitation(uri);
        else
            Log.Warning("a link was ignored: it is no invitation");
    }

    private void HandleInvitation(Uri uri)
    {
        var values = ParseUrlQueryParameters(uri);
        if (!values.TryGetValue("iv", out var inviter) || !values.TryGetValue("sp", out var way) ||
            !values.TryGetValue("ts", out var time) || !values.TryGetValue("v", out var check))
            Log.Error("Missing mandatory parameter(s) in invitation dynamic links.");
        else if (check != ComputeSaltedSha256Hash(inviter + way + time))
            Log.Error("Checksum mismatch in invitation dynamic links.");
        else if (!RecordTexts.TryNumber(inviter, out _) || way.Length > KSGlobalDefine.MAX_TEXT_LETTERS)
            Log.Error("No invitation link has such a number or way."); // it would be asked for at every log-in
        else
        {
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_SRC_ACCOUNT, inviter);
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_METHOD, way);
            Prefs.Save();
            OnInvitationLinkEvent.Raise();
        }
    }

    /// <summary>Names and values take turns between the marks; a name that comes again is passed over.</summary>
    private static Dictionary<string, string> ParseUrlQueryParameters(Uri uri)
    {
        var values = new Dictionary<string, string>();
        var pieces = uri.Query.Split('?', '_');
        for (var i = 0; i < pieces.Length - 1; i++)
            if (pieces[i].Length > 0 && values.TryAdd(pieces[i], pieces[i + 1]))
                i++;
        return values;
    }

    private sealed class ShortLinkHttpResponse
    {
        public string shortLink = "";
    }
}
