using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>Finds out how a match went, and who played by the rules, from its turns alone. No client is believed.</summary>
internal sealed class Referee : IActionSink
{
    /// <summary>A player who comes back may play a card again that was already on its way.</summary>
    private const int Pardoned = 1;

    private readonly int[] fouls = new int[QXBattlePlayerID.MaxPlayers];

    /// <summary>By seat and rule.</summary>
    private readonly PlayableCells[][] cells;

    public Referee(BattleContent content, Battle.GameRecord record)
    {
        var data = new QXBattleData();
        data.Reset(content, record, default);
        Sim = new(content, data, BattleErrors.Instance) { Outbox = this };
        cells =
        [
            .. Enumerable.Range(0, record.PlayerCount).Select(seat => Enumerable.Range(0, (int)KSGlobalEnum.CARD_DEPLOY_RULE.MAX)
                .Select(rule => new PlayableCells(Sim, new(seat), (KSGlobalEnum.CARD_DEPLOY_RULE)rule)).ToArray()),
        ];
        Sim.PlaceCores();
        Sim.Begin();
        // While the last client finishes, the clock goes on.
        foreach (var turn in record.Turns.TakeWhile(_ => Sim.State != State.FINISH))
            Play(turn);
    }

    /// <summary>The battle after all turns of the record.</summary>
    public BattleSim Sim { get; }

    /// <summary>The game lets nobody play cards that he cannot pay or does not have, or where they cannot go.</summary>
    public bool HasCheated(int seat) => fouls[seat] > Pardoned;

    void IActionSink.Add(KSLSAction action)
    {
        if (action.ActionType == KSLSAction.INVSIG) fouls[action.PlayerID.Index]++;
    }

    private void Play(KSLSActionList turn)
    {
        foreach (var zone in cells.SelectMany(rules => rules))
            zone.Turn();
        for (var i = 0; i < turn.Count; i++)
            Play(turn[i]);
        Sim.PlayTurn(KSLSActionList.Empty);
    }

    private void Play(KSLSAction action)
    {
        var (seat, before) = (action.PlayerID.Index, fouls[action.PlayerID.Index]);
        if (!IsAllowed(action)) fouls[seat]++;
        Sim.RunTurn(new([action]));
        // A play counts once, however much is wrong with it.
        fouls[seat] = Math.Min(fouls[seat], before + 1);
    }

    /// <summary>What the battle itself does not look at.</summary>
    private bool IsAllowed(KSLSAction action)
    {
        var seat = action.PlayerID.Index;
        if (seat >= cells.Length) return true;
        if (action.ActionType == KSLSAction.RaceCast) return Sim.Cards.GetPlayerCards(seat) is { RaceCard: null or { IsReady: true }, AmbushCard: null };
        return action.ActionType != KSLSAction.CardDeploy
            || Sim.Data.GetCardWithAction(seat, action.CasterCard) is not { } card
            || Sim.Content.Unit(card.Def.CallID) is not { } unit
            || cells[seat][(int)card.Def.DeployRule].Hold(unit, action.GridIndex);
    }
}

/// <summary>Takes what battles report to the server's log.</summary>
internal sealed class BattleErrors : IBattleLog
{
    public static BattleErrors Instance { get; } = new();

    public void Write(string line) => Log.Warning(line);
}
