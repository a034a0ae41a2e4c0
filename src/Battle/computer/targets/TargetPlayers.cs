namespace Quorvex.Battle;

/// <summary>The players that the side selector of a rule names.</summary>
internal readonly struct TargetPlayers(QXNPCAI ai, int selector)
{
    private const int Self = 0, FirstEnemy = 1, OwnSide = 3;

    private readonly bool m_TargetAllPlayersAtSameSide = selector is not (Self or FirstEnemy);

    /// <summary>The player himself, or the first one of the enemy side.</summary>
    public QXBattlePlayerID TargetPlayerID { get; } = selector is Self or OwnSide ? ai.PlayerID : new((byte)ai.enemySide, 0);

    public bool Contains(QXBattlePlayerID player) =>
        player == TargetPlayerID || (m_TargetAllPlayersAtSameSide && player.Side == TargetPlayerID.Side);
}
