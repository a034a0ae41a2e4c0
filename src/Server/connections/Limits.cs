namespace Quorvex.Server;

/// <summary>
/// Everything of which a stranger or a changed program could take too much: how much there is, and what happens then. All players of
/// this machine have one address, so nothing counts by it.
/// </summary>
internal static class Limits
{
    /// <summary>The oldest one goes on which nobody has logged in for <see cref="MillisecondsToLogIn"/>; without one the new one does.</summary>
    public const int Connections = 100;
    public const int MillisecondsToLogIn = 10_000;

    /// <summary>The connection ends, be they requests or actions in a match. Faster matches have more.</summary>
    public const int RequestsEachSecond = 200;

    /// <summary>The connection ends. These have come, but no turn has had room for them.</summary>
    public const int WaitingActions = 300;

    /// <summary>More are left out of the match, for its record has room for 12,000: emotes, hints, selections and refused plays of a seat.</summary>
    public const int ActionsBesidePlays = 2500;

    /// <summary>The connection ends. So much can wait for a client that does not fetch it.</summary>
    public const int WaitingBytes = 1 << 20;

    /// <summary>More are not written. A client tells the log how far its player comes in the tutorial.</summary>
    public const int LogLines = 200;

    /// <summary>More are refused on a connection: codes for new devices, and tries to guess one that moves an account.</summary>
    public const int CodesGiven = 5, CodesTried = 5;

    /// <summary>The oldest one goes whose player is not here. These have done nothing but log in.</summary>
    public const int IdleAccounts = 500;
}
