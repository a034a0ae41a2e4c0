namespace Quorvex.Server;

/// <summary>Matches of the past.</summary>
public sealed partial class Session
{
    private const int MostRecords = 30;

    private void NetGetGameRecordList(GameRecordListType list, int arena, int version) =>
        Down.NetGetGameRecordListAck.Send(Net, WithoutTurns(version == Rules.ABVersion ? world.Matches.Records.Listed(list, Me, arena) : []));

    private void NetSyncGameRecords(List<int> ids) =>
        Down.NetSyncGameRecordsAck.Send(Net, ErrorCode.SUCCEED, WithoutTurns(ids.Take(MostRecords).Select(world.Matches.Records.FindAny).OfType<AutoGen.GameRecord>()));

    private void NetGetGameRecord(int number, RequestID id)
    {
        if (world.Matches.Records.Find(number) is not { } record)
        {
            Refuse(ErrorCode.INVALID_GAME_RECORD);
            return;
        }
        TurnFrames.Send(this, number, Battle.GameRecord.Read(record).Turns);
        Tasks.Count("replay");
        // The client plays the turns as soon as it reads this.
        Down.NetUniversalRequestAck.Send(Net, id, ErrorCode.SUCCEED);
    }

    private void NetUploadBrilliantScore(int number, double score)
    {
        if (double.IsFinite(score) && world.Matches.Records.Find(number) is { GameType: (int)MatchType.NormalGame } record
            && MatchRecords.Lists(Me, record))
            world.Matches.Records.Praise(number, Me);
    }

    /// <summary>The turns of many matches would outgrow a frame.</summary>
    private static MultiCoreObjectProxySync WithoutTurns(IEnumerable<AutoGen.GameRecord> records)
    {
        var sync = new MultiCoreObjectProxySync();
        foreach (var record in records)
        {
            var shown = (AutoGen.GameRecord)CoreObjectProxyManager.Instance.createProxy(AutoGen.GameRecord.Category);
            shown.ID = record.ID;
            shown.setAttributes(record.dataSet.Where(field => field.Key != nameof(record.TurnData)));
            sync.UpdateList.Add(shown.ID, shown);
        }
        return sync;
    }
}
