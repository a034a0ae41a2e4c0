namespace Quorvex.Battle;

/// <summary>The hands of all seats. Cards move only when an action runs, for every seat alike.</summary>
public sealed class QXBattleCardSystem
{
    /// <summary>The numbers of slots: 0 to 3 are the hand.</summary>
    public const int MAX_MAIN_CARD = 4;
    public const int RACE_CARD_INDEX = 4;
    public const int AMBUSH_CARD_INDEX = 5;
    public const int INVALID_CARD_INDEX = 6;

    private readonly BattleSim _sim;
    private readonly PlayerBattleCards[] _players;

    internal QXBattleCardSystem(BattleSim sim)
    {
        _sim = sim;
        _players = new PlayerBattleCards[sim.Data.PlayerCount];
        for (var seat = 0; seat < _players.Length; seat++)
            _players[seat] = new();
    }

    public PlayerBattleCards GetPlayerCards(int seat) => _players[seat];

    /// <summary>Deals the opening hands.</summary>
    internal void DrawAllCard() => throw new NotImplementedException($"C hands {_sim}");

    /// <summary>A frame of the race cards' cool-downs.</summary>
    internal void DoGameTurn()
    {
        foreach (var player in _players)
            player.RaceCard?.DoGameTurn();
    }

    /// <summary>A card was played from the slot: pays it, and the next one takes its place.</summary>
    internal void DropCardSuccess(int seat, int slot) => throw new NotImplementedException("C hands");

    /// <summary>Sets a card of the hand aside for the human race card.</summary>
    internal void DoAmbush(int seat, int cardId) => throw new NotImplementedException("C hands");

    /// <summary>A player selected or turned the card of a slot.</summary>
    internal void OnUserAction(int seat, byte action, int slot) => throw new NotImplementedException("C hands");

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        for (var seat = 0; seat < _players.Length; seat++)
        {
            v.Begin("Cards", seat);
            _players[seat].Visit(ref v);
            v.End();
        }
    }
}
