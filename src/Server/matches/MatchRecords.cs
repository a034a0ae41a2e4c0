using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>
/// All matches as records that belong to nobody alone; each player has a list of his own ones. One without a duration is still
/// being played.
/// </summary>
internal sealed class MatchRecords(World world)
{
    private const int MostListed = 30;

    /// <summary>The players who have praised a match that today's content can play.</summary>
    public HashSet<int> Praisers => [.. All.Where(IsPlayable).Select(record => PraiseOf(record)?.Account ?? 0)];

    public IEnumerable<AutoGen.GameRecord> Unfinished() => All.Where(record => record.GameTime == 0).ToList();

    /// <summary>A match of these players, by seat, which has not begun.</summary>
    public static Battle.GameRecord Plan(MatchType type, IReadOnlyList<Player> players) => new()
    {
        MatchType = type,
        PlayerCount = players.Count,
        RandomSeed = Random.Shared.Next(),
        Players = new() { Players = [.. players.Select(player => Entrant.Of(player, type))] },
    };

    public AutoGen.GameRecord Begin(Battle.GameRecord match)
    {
        var record = world.Changes.Add<AutoGen.GameRecord>(world.Common);
        var players = new ByteWriter();
        QXNetPlayerDataPack.Pack(players, match.Players);
        record.ABVersion = KSGameConfigDataCenter.GConfig.ABVersion;
        record.GameType = (int)match.MatchType;
        record.PlayerCount = match.PlayerCount;
        record.PlayerData = Convert.ToBase64String(players.Written);
        record.RandomSeed = match.RandomSeed;
        record.StartTime = (int)Lookups.UnixNow;
        return record;
    }

    public void Finish(AutoGen.GameRecord record, Battle.GameRecord played, BattleSim end)
    {
        var (goals, players) = (end.Data.Goals, played.Players.Players);
        var winner = goals[1] > goals[0] ? 1 : 0;
        var turns = new ByteWriter();
        KSMultiLSActionList.PackTurnData(turns, played.Turns);
        record.GameTime = Math.Max(1, (int)end.AccTime.ToFloat());
        (record.Team1Score, record.Team2Score) = (goals[0], goals[1]);
        record.TrophyDiff = goals[0] == goals[1] ? 0 : MatchPay.TrophyDiff(played.MatchType, players[winner].Trophy, players[winner ^ 1].Trophy);
        record.TurnData = Convert.ToBase64String(turns.Written);
        foreach (var player in players)
            if (world.Find(player.AccID) is { } owner) List(owner, record.ID);
        world.Changes.DropTurns(record.SerialNumber);
    }

    /// <summary>The match ends without a result.</summary>
    public void Abandon(AutoGen.GameRecord record)
    {
        world.Changes.DropTurns(record.SerialNumber);
        world.Changes.Remove(record);
    }

    /// <summary>A finished match that today's content can play.</summary>
    public AutoGen.GameRecord? Find(int number) =>
        world.Common.Records.GetValueOrDefault(new(AutoGen.GameRecord.Category, number)) is AutoGen.GameRecord record && IsPlayable(record) ? record : null;

    /// <summary>The same for matches that still run.</summary>
    public AutoGen.GameRecord? FindAny(int number) =>
        Find(number) ?? (world.Matches.Find(number) is null ? null : world.Common.Records[new(AutoGen.GameRecord.Category, number)] as AutoGen.GameRecord);

    /// <summary>Whether the player has the match in his list.</summary>
    public static bool Lists(Player player, AutoGen.GameRecord record) => player.Account.GameRecordList.AsSpan().Contains(record.ID);

    /// <summary>The newest matches of a list.</summary>
    public IEnumerable<AutoGen.GameRecord> Listed(GameRecordListType list, Player player, int arena) => All
        .Where(record => IsPlayable(record) && list switch
        {
            GameRecordListType.User => Lists(player, record),
            GameRecordListType.Brilliant => PraiseOf(record) is not null && IsOf(arena, record),
            GameRecordListType.Global => IsOf(arena, record),
            _ => false,
        })
        .OrderByDescending(record => record.StartTime).ThenBy(record => record.SerialNumber).Take(MostListed);

    /// <summary>The opponent of the player's last match, if it was after that second.</summary>
    public Player? LastRival(Player player, long since)
    {
        if (player.Account.GameRecordList is not [var last, ..] || Find(last.ID) is not { } record || record.StartTime <= since) return null;
        var players = Battle.GameRecord.Read(record).Players.Players;
        var own = players.FindIndex(other => other.AccID == player.ID);
        return own < 0 ? null : world.Find(players[own ^ 1].AccID);
    }

    /// <summary>Everybody whom the player has met in his last matches.</summary>
    public IEnumerable<Player> Met(Player player, int matches) => (player.Account.GameRecordList ?? []).Take(matches)
        .Select(id => Find(id.ID)).OfType<AutoGen.GameRecord>()
        .SelectMany(static record => Battle.GameRecord.Read(record).Players.Players)
        .Select(other => world.Find(other.AccID)).OfType<Player>();

    /// <summary>Shows a match to everybody as one worth seeing.</summary>
    public void Praise(int number, Player by) => world.Changes.Set(new(Names.Brilliant, $"{number}", by.ID));

    /// <summary>Somebody no longer has these in his list. They go, unless somebody else still has them.</summary>
    public void Release(IEnumerable<CoreID> matches)
    {
        foreach (var old in matches)
            if (world.Common.Records.GetValueOrDefault(old) is AutoGen.GameRecord record && !IsListed(record)) Forget(record);
    }

    private IEnumerable<AutoGen.GameRecord> All => world.Common.Records.Values.OfType<AutoGen.GameRecord>();

    private Name? PraiseOf(AutoGen.GameRecord record) => world.Names.Find(Names.Brilliant, $"{record.SerialNumber}");

    private static bool IsPlayable(AutoGen.GameRecord record) => record.GameTime != 0 && record.ABVersion == KSGameConfigDataCenter.GConfig.ABVersion;

    private static bool IsOf(int arena, AutoGen.GameRecord record) =>
        Battle.GameRecord.Read(record).Players.Players.Exists(player => KSArenaConfigDataCenter.GetArena(player.Trophy) == arena);

    /// <summary>Puts a match at the head of the player's list.</summary>
    private void List(Player player, CoreID id)
    {
        var account = player.Account;
        CoreID[] list = [id, .. account.GameRecordList ?? []];
        var kept = KSGameConfigDataCenter.GConfig.GameRecordKeepCount;
        account.GameRecordList = list[..Math.Min(list.Length, kept)];
        Release(list.Skip(kept));
    }

    private bool IsListed(AutoGen.GameRecord record) =>
        GuildMatches.Name(world, record) || Battle.GameRecord.Read(record).Players.Players.Exists(player => world.Find(player.AccID) is { } owner && Lists(owner, record));

    private void Forget(AutoGen.GameRecord record)
    {
        if (PraiseOf(record) is { } praise) world.Changes.Remove(praise);
        world.Changes.Remove(record);
    }
}
