namespace Quorvex.Server;

/// <summary>
/// Everything of which a stranger or a changed program could take too much: how much there is, and what happens then. All players of
/// this machine have one address, so nothing counts by it.
/// </summary>
internal static class Limits
{
    /// <summary>So many players, and so many on which nobody has logged in. Of players the youngest account goes, else the oldest connection.</summary>
    public const int Connections = 100;

    /// <summary>Those of younger accounts end without a result once their players are not connected for a while.</summary>
    public const int Matches = 200;

    /// <summary>That while, in milliseconds.</summary>
    public const int TimeToComeBack = 10_000;

    /// <summary>The oldest one goes.</summary>
    public const int WebConnections = 200;

    /// <summary>The connection ends, be they requests or actions in a match. Faster matches have more.</summary>
    public const int RequestsEachSecond = 200;

    /// <summary>The connection ends. So many have come before the server got to them. Faster matches have more.</summary>
    public const int WaitingRequests = 200;

    /// <summary>The connection ends. In bytes; a line of chat, the longest that a game sends, takes a third of it.</summary>
    public const int LongestRequest = 4 << 10;

    /// <summary>The connection ends. These have come, but no turn has had room for them.</summary>
    public const int WaitingActions = 300;

    /// <summary>
    /// More of a seat are left out of the match, for its record has room for 12,000: hints, selections, emotes, and all that a hand or
    /// a partner waits for, such as turned cards and refused plays. Each has room of its own, so that idle fingers block no hand.
    /// </summary>
    public static ReadOnlySpan<int> BesidePlays => [1000, 400, 100, 1000];

    /// <summary>The connection ends. So much can wait for a client that does not fetch it.</summary>
    public const int WaitingBytes = 1 << 20;

    /// <summary>More are not written. A client tells the log how far its player comes in the tutorial.</summary>
    public const int LogLines = 200;

    /// <summary>More are refused on a connection: codes for new devices, and tries to guess one that moves an account.</summary>
    public const int CodesGiven = 5, CodesTried = 5;

    /// <summary>
    /// The oldest one goes whose player is not here. So many may have done nothing but log in, and so many something else.
    /// Whoever has played a match to its end or comes back on another day is no stranger.
    /// </summary>
    public const int StrangeAccounts = 500;

    /// <summary>Each line of a guild's chat has a second of its own. Whoever has filled so many to come has to wait.</summary>
    public const int SecondsAhead = 10;

    /// <summary>The oldest ones go: links of invitations, and of tournaments the tokens, sessions and entries.</summary>
    public const int WebNames = 1000;

    /// <summary>Longer ones are not kept.</summary>
    public const int LettersOfLink = 1000;

    /// <summary>The oldest ones of an account go, and so do its receipts.</summary>
    public const int Orders = 100;
}
