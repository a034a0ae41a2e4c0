/*
 * Builds the messages for failed requests: a text looked up by number, followed by the error code
 * in brackets. SVError picks a text of its own for four codes, CNError uses the general one
 * throughout, and both finish in Describe.
 */
namespace Quorvex;

public static partial class KSGlobalString
{
    private const int LoginFailed = 1500100136;
    private const int RegistrationFailed = 1500100147;
    private const int MemberLoginFailed = 1500100148;
    private const int ReconnectFailed = 1500100149;

    /// <summary>What the player reads when a request failed, with its number for the support.</summary>
    public static string SVError(ClientErrors code) => Describe(code, code switch
    {
        ClientErrors.Reconnect => ReconnectFailed,
        ClientErrors.GetRCode => RegistrationFailed,
        ClientErrors.MemberLogin => MemberLoginFailed,
        ClientErrors.Login => LoginFailed,
        _ => GENERAL_ERROR,
    });

    public static string CNError(ClientErrors code) => Describe(code, GENERAL_ERROR);

    /// <summary>
    /// The cast prints the code's number instead of its name, so a code of 12 ends the message with
    /// "(12)".
    /// </summary>
    private static string Describe(ClientErrors code, int text) => $"{Lookups.Text(text)}({(int)code})";
}
