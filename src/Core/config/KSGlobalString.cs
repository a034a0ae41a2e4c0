namespace Quorvex;

/// <summary>
/// The numbers of texts that code shows. They come from content/records/texts: a text called "1500100106 CONFIRM" there is
/// KSGlobalString.CONFIRM here.
/// </summary>
public static partial class KSGlobalString
{
    /// <summary>What the player reads when a request failed, with its number for the support.</summary>
    public static string SVError(ClientErrors code) => Describe(code, code switch
    {
        ClientErrors.Reconnect => NO_NETWORK,
        ClientErrors.GetRCode => REGISTRATION_FAILED,
        ClientErrors.MemberLogin => MEMBER_LOGIN_FAILED,
        ClientErrors.Login => LOGIN_FAILED,
        _ => GENERAL_ERROR,
    });

    public static string CNError(ClientErrors code) => Describe(code, GENERAL_ERROR);

    private static string Describe(ClientErrors code, int text) => $"{Lookups.Text(text)}({(int)code})";
}
