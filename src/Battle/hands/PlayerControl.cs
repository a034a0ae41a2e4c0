using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

public enum DeployResult { Refused, Waiting, Sent }

/// <summary>
/// Plays for one seat, whoever sits there: a human, a computer player, or nobody from here. Everything it does is an
/// action in the queue; until that has run, the card's cost is reserved and its slot is busy.
/// </summary>
/// <param name="localHuman">Keeps a card that lacks one crystal waiting, and shows its own turn of a card at once.</param>
public sealed class PlayerControl(BattleSim sim, QXBattlePlayerID seat, bool localHuman)
{
    public BattleSim Sim { get; } = sim;
    public QXBattlePlayerID Seat { get; } = seat;
    public bool IsLocalHuman { get; } = localHuman;

    /// <summary>The cells closed to this seat's card.</summary>
    public DeployZone Zone { get; } = new(sim, seat);

    /// <summary>Whole crystals, less the reserved ones.</summary>
    public int Crystals => throw new NotImplementedException("C hands");

    /// <summary>The same with the fraction, for bar and masks.</summary>
    public float CrystalsExact => throw new NotImplementedException("C hands");

    /// <summary>The slot's card is played or waits: it takes no input.</summary>
    public bool IsBusy(int slot) => throw new NotImplementedException("C hands");
    public Card? Shown(int slot) => throw new NotImplementedException("C hands");
    public bool CanDeploy(int slot) => throw new NotImplementedException("C hands");
    public bool CanTurn(int slot) => throw new NotImplementedException("C hands");

    /// <summary>The cell where the slot's card would go when dropped at that point.</summary>
    public Byte2 Snap(int slot, float x, float z) => throw new NotImplementedException("C hands");
    public DeployResult Deploy(int slot, Byte2 cell) => throw new NotImplementedException("C hands");

    /// <summary>Drops a hand card onto the human race card.</summary>
    public bool DropOnRace(int slot) => throw new NotImplementedException("C hands");
    public void Select(int slot) => throw new NotImplementedException("C hands");
    public void Turn(int slot) => throw new NotImplementedException("C hands");

    /// <param name="id">Index and class of the emote in one number.</param>
    public void Emote(int id) => throw new NotImplementedException("C hands");

    /// <summary>Shows the partner where the card may go; without a cell it goes.</summary>
    public void Hint(int slot, Byte2? cell) => throw new NotImplementedException("C hands");

    /// <summary>After every frame: the waiting card and the zone.</summary>
    public void Work() => throw new NotImplementedException("C hands");
}
