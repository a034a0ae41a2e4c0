using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Battles of others, and those of the past.</summary>
public sealed partial class UILobby
{
    /// <summary>Leads the next lobby to where the player has begun to watch.</summary>
    private static Func<UILobby, IEnumerator?>? m_WayBack;

    /// <summary>Plays a recorded battle again.</summary>
    public void Replay(AutoGen.GameRecord? record)
    {
        if (record is not null)
            DoWork(Do_Replay(record));
    }

    /// <summary>Looks on while a player fights.</summary>
    /// <param name="matchId">His match; 0 for none.</param>
    /// <param name="viewAccountId">The battle is seen from his side.</param>
    public void Watch(int matchId, int viewAccountId)
    {
        if (matchId != 0)
            DoWork(Do_Watch(matchId, viewAccountId));
    }

    /// <param name="gone">Called if the server no longer has it.</param>
    private IEnumerator Do_Replay(AutoGen.GameRecord record, Action? gone = null)
    {
        var ask = Ask(() => QXClient.GetGameRecord(record));
        yield return ask;
        if (ask.isError)
        {
            UIMessage.Hint(KSGlobalString.MATCH_INVALID_RECORD);
            gone?.Invoke();
            yield break;
        }
        m_WayBack = WayBack();
        yield return GotoModule(QXModuleManager.Modules.BATTLE, new ReplayOrder(ask.data!));
    }

    /// <summary>To the same page and list, and there to the same battle. Another player on this device has his own ways.</summary>
    private Func<UILobby, IEnumerator?> WayBack()
    {
        var account = QXClient.Account?.ID;
        var (page, place, isAtFriends) = (CurrentPage.Name, Shown<UIReviewWindow>()?.Place, Shown<FriendWindow>() is not null);
        return lobby =>
        {
            if (QXClient.Account?.ID != account)
                return null;
            lobby.GotoPage(page);
            return place is not null ? Open<UIReviewWindow>(window => window.Show(place)) : isAtFriends ? Do_ShowFriends() : null;
        };
    }

    private IEnumerator? GoBackFromWatching()
    {
        var way = m_WayBack;
        m_WayBack = null;
        return way?.Invoke(this);
    }

    /// <param name="gone">Called if it has ended.</param>
    private IEnumerator Do_Watch(int matchId, int viewAccountId, Action? gone = null)
    {
        m_WayBack = WayBack();
        // The match is entered as soon as the answer is there.
        var ask = Ask(() => QXClient.MatchResume(matchId, QXBattleData.Attribute.Watch, viewAccountId));
        using (UIMessage.Wait(KSGlobalString.CONNECTING))
            yield return ask;
        if (!ask.isError)
            yield break;
        m_WayBack = null;
        // It has ended since the player saw that it runs.
        if (ask.error != ErrorCode.ERROR_DATA_NOT_FOUND)
        {
            ask.IsRefused(ClientErrors.MatchResume);
            yield break;
        }
        UIMessage.Hint(KSGlobalString.GUILD_BATTLE_RESULT);
        gone?.Invoke();
    }
}
