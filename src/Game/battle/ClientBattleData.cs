using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The battle's set-up and result, with what only the client needs of them. It outlives the battle module.</summary>
public sealed class ClientBattleData : QXBattleData
{
    public static ClientBattleData Current { get; } = new();

    /// <summary>Where the match runs; none offline.</summary>
    public QXNetGameServerInfo ServerInfo { get; set; }

    /// <summary>The player whom a spectator looks over the shoulder.</summary>
    public int ViewAccountID { get; set; }

    /// <summary>1 to 3: the bridges and the river of the stage.</summary>
    public int StageCenterID { get; set; } = 3;

    /// <summary>How the computer plays an offline match.</summary>
    public NpcSettings Opponent { get; set; } = NpcSettings.Default;

    /// <summary>Health bars show numbers.</summary>
    public bool IsShowHPValue { get; set; }

    public int WatchCount { get; set; }

    // What the match brought; the server tells it.
    public int TrophyDiff { get; set; }
    public bool HasError { get; set; }
    public double TotalTime { get; set; }
    public int BrilliantScore { get; set; }

    protected override void ClearResults()
    {
        (StageCenterID, TrophyDiff, HasError, TotalTime, BrilliantScore, WatchCount) = (3, 0, false, 0, 0, 0);
        Opponent = NpcSettings.Default;
    }
}

public static class BattleDataExtensions
{
    extension(QXBattleData)
    {
        /// <summary>The set-up of the battle that is shown, or of the last one.</summary>
        public static ClientBattleData Instance => ClientBattleData.Current;
    }
}
