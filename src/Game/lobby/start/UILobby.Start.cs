namespace Quorvex.Game;

/// <summary>The log-in at each entrance of the lobby, and what follows from it.</summary>
public sealed partial class UILobby
{
    private const float WaitingTime = 3;

    /// <summary>Opens the lobby to a player who has just started the game.</summary>
    public sealed record Welcome;

    /// <summary>What is asked at each entrance, in this order. A question that has no sense now gives none.</summary>
    private static readonly (ClientErrors Request, Func<NetAsyncOperation?> Ask)[] Questions =
    [
        (ClientErrors.Login, static () => QXClient.Login(Instance!.Work.Line.Unanswered)),
        (ClientErrors.GetPlayerInfo, static () => QXClient.Account is null ? QXClient.GetPlayerInfo() : null),
        (ClientErrors.Recommend, static () => NameInviter()?.Invoke()),
        (ClientErrors.GetPlayerUpdateInfo, QXClient.GetPlayerUpdateInfo),
        (ClientErrors.GetChestInfo, QXClient.GetChestInfo),
        (ClientErrors.GetServerTimestamp, QXClient.GetServerTimestamp),
        (ClientErrors.SeasonRenew, QXClient.SeasonRenew),
        (ClientErrors.GetShops, static () => QXClient.GetShops(AutoGen.EShopType.All)),
        (ClientErrors.GetGuild, static () => HasGuild ? QXClient.GuildChat(EGuildChatOperation.Query, "") : null),
        (ClientErrors.GetGuild, static () => m_Gifts = QXClient.GuildDonateReceive()),
        (ClientErrors.Recommend, QXClient.RecommendInfo),
        (ClientErrors.MatchInviteNotify, QXClient.MatchInviteNotify),
    ];

    private static bool HasGuild => QXClient.Account is { BelongGuild.Length: > 0 };

    /// <summary>Never gives up: whatever fails is told, and all begins anew.</summary>
    private IEnumerator Initial()
    {
        Work.LastError = ErrorCode.WAITING;
        while (Work.LastError != ErrorCode.SUCCEED)
        {
            if (Work.LastError == ErrorCode.ERROR_ABVERSION_NOT_MATCHED)
                yield return GotoModule(QXModuleManager.Modules.INITIAL);
            yield return Work.Connect(static () => UIMessage.Note(KSGlobalString.WAITING, WaitingTime));
            if (Work.LastError != ErrorCode.SUCCEED)
                continue;
            foreach (var question in Questions)
            {
                if (question.Ask() is not { } answer)
                    continue;
                if (question.Request != ClientErrors.Login)
                    Work.Line.Unanswered = CNetworkManager.Sent;
                yield return answer;
                Work.LastError = answer.error;
                // Mostly nobody has invited the player. And a link that brings no friend keeps nobody out.
                if (question.Request == ClientErrors.MatchInviteNotify && Work.LastError == ErrorCode.ERROR_DATA_NOT_FOUND)
                    Work.LastError = ErrorCode.SUCCEED;
                else if (question.Request == ClientErrors.Recommend && OfLinks.TextOf!(Work.LastError) != 0)
                {
                    OfLinks.Tell(Work.LastError);
                    Work.LastError = ErrorCode.SUCCEED;
                }
                if (Work.LastError == ErrorCode.SUCCEED)
                    continue;
                yield return UIMessage.Fail(question.Request);
                break;
            }
        }
        Work.Line.Unanswered = 0;
        yield return ShowAll();
        yield return GoBackFromWatching();
    }

    /// <summary>Fills the views, one line a subject. In a single frame the loading screen would stand still.</summary>
    private IEnumerator ShowAll()
    {
        _ = Node.Get<KSNewType>() ?? Node.Add<KSNewType>();
        m_UserPanel.ResetContent(initial: true);
        yield return UICardPage.Instance?.Initial();
        PlayBGM();
        ShowGifts(m_Gifts?.data);
        _UIChest?.Assign();
        yield return null;
        UIShop.Instance?.Assign();
        BuyNTDShop_Pending();
        QXModuleManager.Instance?.enableNotification = true;
        if (m_Trainer is not null)
        {
            m_Trainer.Initial();
            yield break;
        }
        KSAppsFlyer.TryLogTutorialComplete();
        KSAmazonGameOn.Instance?.TryUpdateSessionID();
        StartTask(InitialPipe());
    }

    /// <summary>A player who came by an invitation link names the one who sent it. The answer forgets him.</summary>
    private static Func<NetAsyncOperation>? NameInviter()
    {
        if (Prefs.Get(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_SRC_ACCOUNT) is not { Length: > 0 } text)
            return null;
        if (int.TryParse(text, out var inviter))
            return inviter == QXClient.Account?.ID.ID ? null : () => QXClient.RecommendSet(inviter, Prefs.Get(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_METHOD));
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_SRC_ACCOUNT);
        return null;
    }
}
