using System.Globalization;

namespace Quorvex.Game;

/// <summary>The log-in: a code for the device once, then both servers.</summary>
public static partial class QXClient
{
    public const ushort PROTOCOL_VERSION = KSGlobalDefine.PROTOCOL_VERSION;

    private const uint NoDate = uint.MaxValue;

    private static AsyncEventSimple? aGetRCode, aMemberLogin, aLogin, aGetPlayerInfo, aGetPlayerUpdateInfo;
    private static AsyncEvent<QXQXSocialInfo>? aGetSocialInfo;

    /// <summary>Whoever has the code is the player.</summary>
    static QXClient() => Prefs.Protect(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE);

    /// <summary>When a server under repair will be back, in Unix seconds; all bits set when nobody has said so.</summary>
    public static uint ServiceAvailableTime { get; private set; } = NoDate;

    /// <summary>The player's account with a social service, once it has signed him in.</summary>
    public static SocialIDType mSocialtype { get; set; }
    public static string mSocailid { get; set; } = "";

    /// <summary>Where messages to this device go.</summary>
    public static string NotificationToken { get; set; } = "";

    /// <summary>Asks for the code that this device shows from now on.</summary>
    public static NetAsyncOperation GetRCode() =>
        Ask(ref aGetRCode, Up.NetGetRCode.Send(Net, Platform.DeviceId, Address, mSocialtype, mSocailid));

    public static NetAsyncOperation MemberLogin()
    {
        if (MemberRCode.Length > 0)
            return Ask(ref aMemberLogin, Up.NetMemberLogin.Send(Net, PROTOCOL_VERSION, MemberLoginText(), "", ""));
        var waiting = Ask(ref aMemberLogin, false);
        Settle(aMemberLogin, ErrorCode.FAILED);
        return waiting;
    }

    /// <summary>Asks which player belongs to a social account.</summary>
    public static NetAsyncOperation<QXQXSocialInfo> GetSocialInfo(SocialIDType social_type, string social_id) =>
        Ask(ref aGetSocialInfo, Up.NetGetSocialInfo.Send(Net, PROTOCOL_VERSION, social_type, social_id));

    /// <summary>Logs in at the lobby.</summary>
    /// <param name="lost">The place on the last connection of the request whose answer is missing; 0 for none.</param>
    public static NetAsyncOperation Login(int lost = 0)
    {
        AskForNewMatch();
        return Ask(ref aLogin, Up.NetLogin.Send(Net, RequestID.Login, Rules.ABVersion, LoginText(lost), "", "", "", "", "", "", "", ""));
    }

    /// <summary>Brings <see cref="Account"/> and all that belongs to it.</summary>
    public static NetAsyncOperation GetPlayerInfo() => Ask(ref aGetPlayerInfo, Up.NetGetPlayerInfo.Send(Net));

    public static NetAsyncOperation GetPlayerUpdateInfo() =>
        Ask(ref aGetPlayerUpdateInfo, Up.NetGetPlayerUpdateInfo.Send(Net, Account?.ID.ID ?? 0));

    /// <summary>The sentence that tells when the server will be back; empty when nobody knows.</summary>
    public static string GetServerOnlineTimeString() => ServiceAvailableTime == NoDate ? "" : QXLocalization.Get(
        KSGlobalString.SERVER_MAINTENANCE_TO,
        DateTimeOffset.FromUnixTimeSeconds(ServiceAvailableTime).ToLocalTime().ToString(" yyyy/MM/dd HH:mm", CultureInfo.InvariantCulture));

    public static string GetClientVariant() => "1";

    private static string MemberRCode => Prefs.Get(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE);

    private static string Address => Prefs.Get(KSGlobalDefine.PLAYERPREFS_PUBLIC_IP) is { Length: > 0 } known ? known : CNetworkManager.getLocalIP();

    private static void ForgetLogIn() => (ServiceAvailableTime, mSocialtype, mSocailid, NotificationToken) = (NoDate, SocialIDType.None, "", "");

    private static string MemberLoginText() => Json.Write(new Dictionary<string, string>
    {
        ["uid"] = Platform.DeviceId,
        ["rcode"] = MemberRCode,
        ["ip"] = Address,
        ["variant"] = GetClientVariant(),
        ["platform"] = nameof(PlatformType.ANDROID),
    });

    private static string LoginText(int lost)
    {
        var text = new Dictionary<string, string>
        {
            ["deviceID"] = Platform.DeviceId,
            ["RCode"] = MemberRCode,
            ["NotificationToken"] = NotificationToken,
            ["device"] = Platform.Model,
            ["osVersion"] = Platform.OperatingSystem.Split('/')[0].Replace("Android OS", "android", StringComparison.Ordinal).Trim(),
            ["platform"] = "android",
            ["ip"] = Prefs.Get(KSGlobalDefine.PLAYERPREFS_PUBLIC_IP, Rules.DefaultIPAddressException),
            ["countryCode"] = Prefs.Get(KSGlobalDefine.PLAYERPREFS_COUNTRY_CODE, Rules.DefaultCountryCode),
            ["language"] = QXLocalization.Instance.Locale,
            ["variant"] = GetClientVariant(),
            ["bundleVersion"] = Platform.Version,
        };
        if (lost > 0) text.Add("lost", $"{lost}");
        return Json.Write(text);
    }

    private static void NetGetRCodeAck(string rcode, ErrorCode result, uint serviceAvailableTime)
    {
        if (result == ErrorCode.SUCCEED && rcode.Length > 0)
        {
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE, rcode);
            Prefs.Save();
        }
        SettleLogIn(aGetRCode, result == ErrorCode.SUCCEED && rcode.Length == 0 ? ErrorCode.FAILED : result, serviceAvailableTime);
    }

    private static void NetMemberLoginAck(ErrorCode result, string lobbyaddr, ushort lobbyport, uint serviceAvailableTime) =>
        SettleLogIn(aMemberLogin, result, serviceAvailableTime);

    private static void NetGetSocialInfoAck(ErrorCode result, uint serviceAvailableTime, int corr_accid, int corr_acclv, string corr_name)
    {
        if (result == ErrorCode.SUCCEED && aGetSocialInfo is not null) aGetSocialInfo.data = new(corr_accid, corr_acclv, corr_name);
        SettleLogIn(aGetSocialInfo, result, serviceAvailableTime);
    }

    private static void NetGetPlayerInfoAck(int AccId, MultiCoreObjectProxySync sync)
    {
        sync.sync();
        Account = AutoGen.Account.Resolve(AccId);
        Log.Write($"Account:{AccId}");
        var id = AccId.ToString(CultureInfo.InvariantCulture);
        if (Prefs.Get(KSGlobalDefine.PLAYERPREFS_ACCOUNT_ID, "0") is var before && before != id)
        {
            if (before == "0") Tell(static view => view.AccountCreated());
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_ACCOUNT_ID, id);
            Prefs.Save();
        }
        Settle(aGetPlayerInfo);
    }

    private static void NetGetPlayerUpdateInfoAck(int AccId, MultiCoreObjectProxySync sync) =>
        Settle(aGetPlayerUpdateInfo, ErrorCode.SUCCEED, sync);

    /// <summary>Why a log-in failed is of interest even to those who have given up.</summary>
    private static void SettleLogIn(AsyncEventSimple? request, ErrorCode result, uint serviceAvailableTime)
    {
        if (result == ErrorCode.ERROR_SERVER_MAINTENANCE) ServiceAvailableTime = serviceAvailableTime;
        if (result == ErrorCode.SUCCEED) Settle(request);
        else request?.error = result;
    }
}

/// <summary>The player that a social account belongs to.</summary>
public readonly record struct QXQXSocialInfo(int Accid, int AccLv, string Name);
