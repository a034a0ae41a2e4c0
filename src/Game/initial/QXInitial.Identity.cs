namespace Quorvex.Game;

/// <summary>Where the player is, and who he is to the platform.</summary>
public sealed partial class QXInitial
{
    private static bool isPassAuth;

    private static bool HasCode => Prefs.Get(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE).Length > 0;

    /// <summary>Runs beside the downloads.</summary>
    private IEnumerator Identify()
    {
        while (Prefs.Get(KSGlobalDefine.PLAYERPREFS_COUNTRY_CODE).Length == 0)
        {
            var site = QXClient.BlockLookupIP(this);
            yield return site;
            if (site.error == ErrorCode.FAILED)
                continue;
            if (site.isError)
                break;
            yield return QXClient.LookupIP(this);
        }
        if (!Services.SignsInFast || !HasCode)
            yield return SignIn();
    }

    private static IEnumerator SignIn()
    {
        if (isPassAuth || Services.Games is not { } games)
            yield break;
        if (!games.IsSignedIn)
        {
            var isAnswered = false;
            games.SignIn(_ => isAnswered = true);
            while (!isAnswered)
                yield return null;
        }
        isPassAuth = true;
    }

    /// <summary>Settles which account of the platform asks for a code. Before another player takes this one's place, he is asked.</summary>
    private static IEnumerator ChooseIdentity()
    {
        var known = Prefs.Get(KSGlobalDefine.PLAYERPREFS_SOCIAL_ID);
        if (Services.Games is not { } games)
            yield break;
        if (Services.SignsInFast && HasCode)
        {
            (QXClient.mSocialtype, QXClient.mSocailid) = (SocialIDType.GooglePlayService, known);
            yield break;
        }
        yield return SignIn();
        (QXClient.mSocialtype, QXClient.mSocailid) = (SocialIDType.None, "");
        if (!games.IsSignedIn)
            yield break;
        if (known.Length > 0 || !HasCode)
        {
            if (known != games.ID)
                Bind(games);
        }
        else
        {
            var bound = QXClient.GetSocialInfo(SocialIDType.GooglePlayService, games.ID);
            yield return bound;
            if (bound.error is ErrorCode.ERROR_SERVER_MAINTENANCE or ErrorCode.ERROR_MEMBER_LOGIN_CLIENT_OUTDATED)
            {
                yield return MemberLogIn.Explain(bound.error, "");
                yield break;
            }
            var question = bound.isError
                ? UIMessage.Ask(KSGlobalString.SIGN_IN_KEEP, values: [games.Name])
                : UIMessage.Ask(KSGlobalString.SIGN_IN_OTHER, values: [bound.data.Name, bound.data.AccLv]);
            yield return question;
            if (question.IsYes)
                yield return question = UIMessage.Ask(KSGlobalString.TRANSFER_REPLACES);
            if (!question.IsYes)
            {
                games.SignOut();
                yield break;
            }
            Bind(games);
        }
        (QXClient.mSocialtype, QXClient.mSocailid) = (SocialIDType.GooglePlayService, games.ID);
    }

    /// <summary>The next log-in asks for a code of that account.</summary>
    private static void Bind(IGamesService games)
    {
        KSDataCache.Clear([KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE]);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_SOCIAL_ID, games.ID);
        Prefs.Save();
    }
}
