using System.Globalization;

namespace Quorvex.Game;

/// <summary>Moves the player to another device: a code on the old one, typed in on the new one.</summary>
public static partial class QXClient
{
    private static AsyncEvent<QXApplyAccountTransfer>? aApplyAccTransferCode;
    private static AsyncEventSimple? aBindAccountTransferCode;

    /// <summary>
    /// Until when the last code is good that the player got here, in Unix seconds. If the account goes meanwhile, it was he who took
    /// it along; 0 if he never asked for one.
    /// </summary>
    public static int TransferUntil => Prefs.Get(KSGlobalDefine.PLAYERPREFS_TRANSFER, 0);

    public static NetAsyncOperation<QXApplyAccountTransfer> applyAccountTransfer()
    {
        Log.Write($"[applyAccountTransfer] accdata:{AccountID}");
        Log.Write($"[applyAccountTransfer] deviceModeldata:{Platform.Model}");
        return Ask(ref aApplyAccTransferCode, Up.NetApplyAccountTransfer.Send(
            Net, Cipher.Scramble(AccountID.ToString(CultureInfo.InvariantCulture)), Cipher.Scramble(MemberRCode), Cipher.Scramble(Platform.Model)));
    }

    public static NetAsyncOperation BindAccountTransferCode(string transcode)
    {
        if (mSocailid.Length == 0 && Prefs.Get(KSGlobalDefine.PLAYERPREFS_FAST_LOGIN_OFF, 0) == 0 &&
            Prefs.Get(KSGlobalDefine.PLAYERPREFS_SOCIAL_ID) is { Length: > 0 } known)
            (mSocialtype, mSocailid) = (SocialIDType.GooglePlayService, known);
        return Ask(ref aBindAccountTransferCode, Up.NetBindAccountTransferCode.Send(
            Net, transcode, PlatformType.ANDROID, Platform.DeviceId, mSocialtype, mSocailid));
    }

    private static void NetApplyAccountTransferAck(ErrorCode errorCode, uint ttl, List<byte> transferCode)
    {
        Log.Write($"[applyAccountTransfer] ttl:{ttl}");
        if (errorCode == ErrorCode.SUCCEED)
        {
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_TRANSFER, (int)(Lookups.UnixNow + ttl));
            Prefs.Save();
        }
        Settle(aApplyAccTransferCode, errorCode, new(Cipher.Unscramble(transferCode), ttl));
    }

    private static void NetBindAccountTransferCodeAck(ErrorCode errorCode, List<byte> AccountData, List<byte> RCodeData)
    {
        var isLate = aBindAccountTransferCode is not { isWaiting: true };
        if (errorCode == ErrorCode.SUCCEED)
        {
            KSDataCache.Clear();
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_ACCOUNT_ID, Cipher.Unscramble(AccountData));
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE, Cipher.Unscramble(RCodeData));
            Prefs.Save();
        }
        Settle(aBindAccountTransferCode, errorCode);
        // Nobody waits to start anew, and the old player is gone from this device.
        if (errorCode != ErrorCode.SUCCEED || !isLate) return;
        Disconnect();
        Load(QXModuleManager.Modules.INITIAL);
    }
}

/// <summary>What the old device shows, and for how many seconds it is good.</summary>
public readonly record struct QXApplyAccountTransfer(string Code, uint TTL);
