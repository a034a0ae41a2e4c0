namespace Quorvex.Game;

/// <summary>Battles of the past.</summary>
public sealed partial class UILobby
{
    public void ShowReview() => DoWork(Open<UIReviewWindow>(static window => window.Show(GameRecordListType.Global)));

    /// <summary>Shows one battle that the guild's chat tells of.</summary>
    public void ShowGuildGameRecordWindow(int matchID) => DoWork(Do_ShowGuildGameRecordWindow(matchID));

    private static IEnumerator Do_ShowGuildGameRecordWindow(int matchID)
    {
        var ask = Ask(() => QXClient.SyncGameRecords([matchID]));
        yield return ask;
        // One that the server no longer has stays without players.
        if (!ask.isError && AutoGen.GameRecord.Resolve(matchID) is { PlayerData.Length: > 0 } record)
            yield return Open<UIGuildGameRecordWindow>(window =>
            {
                window.Show();
                window.Assign(record);
            });
        else
            UIMessage.Hint(KSGlobalString.MATCH_INVALID_RECORD);
    }
}
