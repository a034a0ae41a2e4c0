namespace Quorvex.Battle;

/// <summary>The crystals of all seats. What a player has reserved for plays under way is his <see cref="PlayerControl"/>'s.</summary>
public sealed class QXBattleCostSystem
{
    private readonly BattleSim sim;
    private readonly Player[] players;

    internal QXBattleCostSystem(BattleSim sim)
    {
        this.sim = sim;
        var (config, seats) = (sim.Content.Config, sim.Data.PlayerCount);
        MaxCost = config.CrystalLimit(seats);
        players = new Player[seats];
        for (var seat = 0; seat < seats; seat++)
            players[seat] = new()
            {
                CurrCost = config.DefaultCrystal(seats),
                GenerateTime = Scaled(new(config.CrystalGenerateRate(seats))),
            };
    }

    public int MaxCost { get; }

    /// <summary>Crystals grow only once the battle has begun.</summary>
    internal bool Enabled { get; set; }

    /// <summary>Whole crystals of a seat, reserved ones included.</summary>
    public int CurrCost(int seat) => players[seat].CurrCost;

    /// <summary>How far the next crystal is, from 0 to 1.</summary>
    public FInt32 RemainCost(int seat) => players[seat].RemainCost;

    internal void DoGameTurn()
    {
        if (!Enabled) return;
        for (var seat = 0; seat < players.Length; seat++)
        {
            ref var player = ref players[seat];
            if (player.CurrCost >= MaxCost) continue;
            player.GenerateCount += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
            if (player.GenerateCount >= player.GenerateTime)
            {
                player.GenerateCount -= player.GenerateTime;
                player.CurrCost++;
                if (player.CurrCost >= MaxCost) sim.View.CrystalsFull(seat);
            }
            player.RemainCost = player.GenerateCount / player.GenerateTime;
        }
    }

    /// <summary>Changes the seconds for a crystal and keeps the progress, by the unscaled new time as it always was.</summary>
    internal void ChangeGenerateTime(float seconds)
    {
        foreach (ref var player in players.AsSpan())
        {
            player.GenerateCount *= new FInt32(seconds) / player.GenerateTime;
            player.GenerateTime = Scaled(new(seconds));
        }
    }

    /// <summary>Charges a card that is played. One that the crystals do not cover is played all the same, and reported.</summary>
    internal void DoCost(int seat, QXBattleData.Card card)
    {
        var cost = players[seat].CurrCost;
        if (cost < card.Cost && cost < card.OriginalCost)
        {
            sim.Outbox.Add(KSInvSigAction.Create(new(seat), KSLSAction.InvSig.InvCostDep));
            sim.LogError("[QXBattleCostSystem] invalid cost");
        }
        AddCurrCost(seat, -card.Cost);
    }

    /// <summary>Adds crystals, or takes them when negative, within the limits.</summary>
    internal void AddCurrCost(int seat, int cost) =>
        players[seat].CurrCost = Math.Clamp(players[seat].CurrCost + cost, 0, MaxCost);

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(Enabled), Enabled);
        for (var seat = 0; seat < players.Length; seat++)
        {
            v.Begin("Crystals", seat);
            v.Value(nameof(Player.CurrCost), players[seat].CurrCost);
            v.Value(nameof(Player.RemainCost), players[seat].RemainCost);
            v.Value(nameof(Player.GenerateTime), players[seat].GenerateTime);
            v.Value(nameof(Player.GenerateCount), players[seat].GenerateCount);
            v.End();
        }
    }

    private FInt32 Scaled(FInt32 seconds) => seconds * sim.Data.GenerationSpeed;

    private struct Player
    {
        public int CurrCost;
        public FInt32 RemainCost, GenerateTime, GenerateCount;
    }
}
