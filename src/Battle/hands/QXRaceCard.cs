namespace Quorvex.Battle;

/// <summary>A race card and its cool-down. With a capacity it stores charges; without one it is ready or not.</summary>
public sealed class QXRaceCard(BattleSim sim, QXBattleData.Card card)
{
    public QXBattleData.Card Card { get; } = card;

    /// <summary>Seconds needed, and seconds gathered so far.</summary>
    public FInt32 CD { get; internal set; }
    public FInt32 CDAmount { get; internal set; }
    public int CurReadyCount { get; internal set; }
    public int MaxReadyCount { get; internal set; }

    /// <summary>The cool-down is over; crystals and a card set aside are asked by <see cref="PlayerControl"/>.</summary>
    public bool IsReady => throw new NotImplementedException("C hands");

    internal void StartCooldown(bool first) => throw new NotImplementedException($"C hands {sim}");
    internal void DoGameTurn() => throw new NotImplementedException("C hands");
    internal void AddCDTime(FInt32 cd) => CDAmount -= cd;

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(CD), CD);
        v.Value(nameof(CDAmount), CDAmount);
        v.Value(nameof(CurReadyCount), CurReadyCount);
        v.Value(nameof(MaxReadyCount), MaxReadyCount);
    }
}
