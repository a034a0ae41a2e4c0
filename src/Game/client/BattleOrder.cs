using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>What the battle module shall show. Whoever opens it brings one along.</summary>
public abstract record BattleOrder;

/// <summary>A match at the server.</summary>
/// <param name="Viewed">The player whom a spectator looks over the shoulder; 0 for none.</param>
public sealed record MatchOrder(QXNetGameServerInfo Server, QXBattleData.Attribute Attribute, int Viewed) : BattleOrder;

/// <summary>A match of the past, with its turns.</summary>
public sealed record ReplayOrder(GameRecord Record) : BattleOrder;

/// <summary>A battle with the player's own deck against the computer.</summary>
public sealed record PracticeOrder(int Seed, QXNetPlayerData Player, KSGlobalEnum.RACE_TYPE Opponent) : BattleOrder;
