using System.Globalization;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The battle's set-up and result, with what only the client needs of them. It outlives the battle module.</summary>
public sealed class ClientBattleData : QXBattleData
{
    private const string Models = "battle/ai";

    /// <summary>After so many seconds of loading, the screen gets a frame.</summary>
    internal const double LoadingBudget = .016;

    /// <summary>Seconds of painting before the match. The rest of the pictures can come while it runs.</summary>
    private const double PaintingTime = .05;

    private readonly Dictionary<int, Node> Prefabs = new(32);

    /// <summary>Where the match runs; none offline.</summary>
    public QXNetGameServerInfo ServerInfo { get; set; }

    /// <summary>The bridges and the river of the stage, counted from 1.</summary>
    public int StageCenterID { get; set; } = 3;

    /// <summary>How the computer plays an offline match. None until an opponent has been chosen.</summary>
    public NpcSettings? Opponent { get; set; }

    /// <summary>How the computer plays the own seat, too. None where a human does.</summary>
    public NpcSettings? StandIn { get; set; }

    /// <summary>The match that a replay shows.</summary>
    public GameRecord? Record { get; set; }

    /// <summary>Nobody plays at this screen.</summary>
    public bool IsOnlooking => IsReplay || IsWatch || StandIn is not null;

    /// <summary>The user neither plays nor has played in it: he sees others win.</summary>
    public bool IsOfOthers => IsOnlooking && !(IsReplay && LocalPlayer.Entry.AccID != 0 && LocalPlayer.Entry.AccID == QXClient.Account?.ID.ID);

    /// <summary>Health bars show numbers.</summary>
    public bool IsShowHPValue { get; set; }

    public int WatchCount { get; set; }

    // What the match brought; the server tells it.
    public int TrophyDiff { get; set; }
    public bool HasError { get; set; }
    public KSDropResult DropResult { get; set; } = new();

    /// <summary>The player was offered a video for something more.</summary>
    public bool HasOfferedBonus { get; set; }

    /// <summary>A match of the past, seen from the player's own seat if he had one.</summary>
    public void ResetReplay(BattleContent content, GameRecord match)
    {
        var own = match.Players.Players.FindLastIndex(player => player.AccID == QXClient.Account?.ID.ID);
        Reset(content, match, new(Math.Max(0, own)));
        Record = match;
    }

    /// <summary>A match at the server. Spectators see it from the seat of the player whom they came for.</summary>
    public void ResetOnline(BattleContent content, QXNetWaitReady match, int viewed)
    {
        var watched = IsWatch && viewed != 0 ? match.Players.FindIndex(player => player.AccID == viewed) : -1;
        Reset(
            content, Mode.Multiple, match.PlayerCount, match.MatchID, match.MatchType, match.RandomSeed, new() { Players = match.Players },
            watched < 0 ? match.PlayerID : new(watched));
    }

    /// <summary>The template of a unit or projectile of this match, or a component of it.</summary>
    public Node? GetPrefab(int id) => Prefabs.GetValueOrDefault(id);

    public T? GetPrefab<T>(int id) where T : class => GetPrefab(id)?.Get<T>();

    /// <summary>Loads everything that the cards of this match can bring, so that no play waits for it.</summary>
    public IEnumerator LoadAll(BattleContent content)
    {
        var since = Clock.Real;
        var cards = Players.Take(PlayerCount).SelectMany(player => player.DeckMap.Values).Select(card => card.Def);
        foreach (var id in ModelsOf(cards.Prepend(content.Card(KSGuardianCastAction.GUARDIAN_CAST_ID))))
        {
            if (Prefabs.ContainsKey(id)) continue;
            if (LoadModel(id) is { } model) Prefabs.Add(id, model);
            else Log.Error($"Load AI {id} Failed");
            if (Clock.Real - since < LoadingBudget) continue;
            yield return null;
            since = Clock.Real;
        }
    }

    /// <summary>All that these cards can bring onto the field.</summary>
    internal static IEnumerable<int> ModelsOf(IEnumerable<CardDef?> cards) =>
        cards.OfType<CardDef>().SelectMany(card => SplitID(card.Record.Prefabs)).Where(id => id > 0);

    internal static Node? LoadModel(int id) => AssetBundleLoader.LoadAsset<Node>(Models, id.ToString("000000000", CultureInfo.InvariantCulture));

    /// <summary>Without a graphics card units are pictures, and making them takes time: the first are made before the match.</summary>
    public IEnumerator PaintUnits()
    {
        World.Expect(
            from player in Players.Take(PlayerCount)
            from card in player.DeckMap.Values
            from id in SplitID(card.Def.Record.Prefabs)
            let figure = GetPrefab<UnitView>(id)?.Figure
            where figure is not null
            select (figure.Model, player.PlayerID.Side == MainSide ? Team.Blue : Team.Red));
        for (var end = Clock.Real + PaintingTime; Clock.Real < end && World.PaintAhead();)
            yield return null;
    }

    public void UnloadAll() => Prefabs.Clear();

    /// <summary>Leaves word for the lobby that the player has seen the video for which something was offered.</summary>
    public void CacheAdResult()
    {
        if (QXClient.lastPreviewAdRewards is not { Rewards: { Count: > 0 } rewards }) return;
        KSDataCache.WriteCache(KSGlobalDefine.PLAYERPREFS_MATCH_AD_RESULT, new QXMatchAdResult
        {
            Watched = true,
            PreviewAdRewards = [.. rewards.Select(reward => new PreviewAdReward { Category = reward.CID.Category, ID = reward.CID.ID, Amount = reward.Number })],
        });
    }

    protected override void ClearResults()
    {
        (StageCenterID, TrophyDiff, HasError, HasOfferedBonus, WatchCount) = (3, 0, false, false, 0);
        DropResult = new();
        (Opponent, StandIn, Record) = (null, null, null);
    }
}

public static class BattleDataExtensions
{
    private static readonly ClientBattleData instance = new();

    extension(QXBattleData)
    {
        /// <summary>The set-up of the battle that is shown, or of the last one.</summary>
        public static ClientBattleData Instance => instance;
    }
}
