namespace Quorvex.Game;

/// <summary>
/// What marks and checks invitations; all clients of a server have the same. The hosts are no addresses, and nobody looks them
/// up. Nothing here protects anything on a machine of one's own.
/// </summary>
public static class QXFirebaseSettings
{
    public const string firebaseAppDomain = "play.quorvex.invalid";
    public const string firebaseApiKey = "quorvex-desktop";
    public const string InvitationHost = "invite.quorvex.invalid";
    public const string hashPrefix = "toyboxes", hashSuffix = "unwind2wi5";
}
