using Quorvex.Battle;
using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>Decks and the records of matches.</summary>
public static partial class QXClient
{
    private static AsyncEventSimple? aUpdateDeck, aSyncGameRecords;
    private static AsyncEvent<GameRecord>? aGetGameRecord;
    private static AsyncEvent<CoreID[]>? aGetGameRecordList;

    /// <summary>Stores changed decks, and which one the player fights with.</summary>
    public static NetAsyncOperation CommitDeck(QXNetUpdateDeck deck) => Ask(ref aUpdateDeck, Up.UpdateDeck.Send(Net, deck));

    /// <summary>Lists records without their turns. What comes too late is dropped whole.</summary>
    public static NetAsyncOperation<CoreID[]> GetGameRecordList(GameRecordListType listType, int arena) =>
        Ask(ref aGetGameRecordList, Up.NetGetGameRecordList.Send(Net, listType, arena, Rules.ABVersion));

    /// <summary>Brings a record with its turns. Each question begins a new one, so half of a lost answer does no harm.</summary>
    public static NetAsyncOperation<GameRecord> GetGameRecord(AutoGen.GameRecord record)
    {
        var match = GameRecord.Read(record);
        var waiting = Ask(ref aGetGameRecord, Up.NetGetGameRecord.Send(Net, record.ID.ID, RequestID.GetGameRecord));
        aGetGameRecord!.data = match;
        return waiting;
    }

    public static NetAsyncOperation SyncGameRecords(List<int> ids) =>
        Ask(ref aSyncGameRecords, Up.NetSyncGameRecords.Send(Net, ids));

    /// <summary>Tells how much a match is worth watching. Nothing is answered.</summary>
    public static void UploadBrilliantScore(int match, double score) => Up.NetUploadBrilliantScore.Send(Net, match, score);

    private static void NetUpdateDeckAck() => Settle(aUpdateDeck);

    private static void NetGetGameRecordListAck(Sync sync)
    {
        if (aGetGameRecordList is { isWaiting: true }) Settle(aGetGameRecordList, ErrorCode.SUCCEED, [.. sync.updateCoreIDs], sync);
    }

    private static void NetSyncGameRecordsAck(ErrorCode errorCode, Sync sync) => Settle(aSyncGameRecords, errorCode, sync);
}
