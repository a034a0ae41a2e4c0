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
    private const int Race = QXBattleCardSystem.RACE_CARD_INDEX;

    private readonly PlayerBattleCards cards = sim.Cards.GetPlayerCards(seat.Index);
    private readonly Play[] plays = new Play[QXBattleCardSystem.INVALID_CARD_INDEX];
    private readonly int[] turnsSent = new int[QXBattleCardSystem.MAX_MAIN_CARD];
    private (int Slot, Byte2 Cell)? waiting, hint;

    public BattleSim Sim { get; } = sim;
    public QXBattlePlayerID Seat { get; } = seat;
    public bool IsLocalHuman { get; } = localHuman;

    /// <summary>The slot selected here; in the hands it is selected once the action has run.</summary>
    public int Selected { get; private set; } = QXBattleCardSystem.INVALID_CARD_INDEX;

    internal int? LastEmote { get; private set; }

    /// <summary>The cells closed to the selected card.</summary>
    public DeployZone Zone { get; } = new(sim, seat);

    /// <summary>Whole crystals, less the reserved ones.</summary>
    public int Crystals => Math.Max(0, Sim.Crystals.CurrCost(Seat.Index) - Reserved);

    /// <summary>The same with the fraction, for bar and masks.</summary>
    public float CrystalsExact =>
        Math.Max(0, (Sim.Crystals.CurrCost(Seat.Index) - Reserved + Sim.Crystals.RemainCost(Seat.Index)).ToFloat());

    /// <summary>The slot's card is played or waits: it takes no input.</summary>
    public bool IsBusy(int slot) => IsWaiting(slot) || IsPlayed(slot) || (!IsLocalHuman && TurnsUnderWay(slot) > 0);

    /// <summary>The slot's card has been dropped, and leaves as soon as it can be paid.</summary>
    public bool IsWaiting(int slot) => waiting?.Slot == slot;

    /// <summary>The card of a slot, on the side on which it would be played now.</summary>
    public Card? Shown(int slot)
    {
        var card = cards[slot];
        return IsLocalHuman && TurnsUnderWay(slot) % 2 != 0 ? card?.SPCard ?? card : card;
    }

    public bool CanDeploy(int slot) => IsFree(slot) && (slot == Race
        ? cards.RaceCard!.IsReady && cards.AmbushCard is null
        : Crystals >= Shown(slot)!.Cost);

    public bool CanTurn(int slot) => slot is >= 0 and < QXBattleCardSystem.MAX_MAIN_CARD && IsFree(slot) && Shown(slot)!.SPCard is not null;

    /// <summary>The cell where the slot's card would go when dropped at that point, selected or not.</summary>
    public Byte2 Snap(int slot, float x, float z)
    {
        var cell = Sim.Grid.PointToGrid(x, z);
        if (Shown(slot) is not { } card) return cell;
        UpdateZone(card);
        if (slot == Race)
            return HasRace(KSGlobalEnum.RACE_TYPE.DEVIL)
                ? Sim.Grid.Snap(cell, Seat.Side, KSBattleGrid.NotWalkable, 1, 1, Zone)
                : cell;
        return card.Def.Type != KSGlobalEnum.CARD_TYPE.COMMON_SKILL && Sim.Content.Unit(card.Def.CallID) is { } unit
            ? Sim.Grid.Snap(unit, cell, Seat.Side, Zone)
            : cell;
    }

    /// <summary>Whether the slot's card would be played, if only as soon as one more crystal is there.</summary>
    public bool Accepts(int slot) => slot == Race
        ? !HasRace(KSGlobalEnum.RACE_TYPE.HUMAN) && CanDeploy(slot)
        : waiting is null && IsFree(slot) && Shown(slot)!.Cost - Crystals <= (IsLocalHuman ? 1 : 0);

    public DeployResult Deploy(int slot, Byte2 cell)
    {
        if (!Accepts(slot)) return DeployResult.Refused;
        if (slot == Race) CastRace(null, cell);
        else if (Shown(slot)!.Cost <= Crystals) Send(slot, cell);
        else
        {
            waiting = (slot, cell);
            Deselect();
            return DeployResult.Waiting;
        }
        return DeployResult.Sent;
    }

    /// <summary>Drops a hand card onto the human race card, which sets it aside.</summary>
    public bool DropOnRace(int slot)
    {
        if (!HasRace(KSGlobalEnum.RACE_TYPE.HUMAN) || slot is < 0 or >= QXBattleCardSystem.MAX_MAIN_CARD) return false;
        if (!CanDeploy(slot) || !CanDeploy(Race)) return false;
        // The race card's action ends this play too.
        var card = Shown(slot);
        plays[slot] = new(card, Race, cards.Serial(Race));
        CastRace(card, Sim.Grid.PointToGrid(0, 0));
        return true;
    }

    /// <summary>Selects the card of a slot and shows where it may go. A slot without a card ends the selection.</summary>
    public void Select(int slot)
    {
        if (Shown(slot) is null)
        {
            Deselect();
            return;
        }
        if (!IsFree(slot)) return;
        Selected = slot;
        UpdateZone(Shown(slot));
        Sim.Outbox.Add(KSCardUserAction.Create(Seat, KSLSAction.SelectCard, slot));
    }

    public void Turn(int slot)
    {
        if (!CanTurn(slot)) return;
        turnsSent[slot] = cards.Turns(slot) + TurnsUnderWay(slot) + 1;
        Deselect();
        Sim.Outbox.Add(KSCardUserAction.Create(Seat, KSLSAction.TurnCard, slot));
    }

    /// <param name="id">Index and class of the emote in one number.</param>
    public void Emote(int id)
    {
        LastEmote = id;
        Sim.Outbox.Add(KSEmoteAction.Create(Seat, KSEmoteAction.IndexOfEmote(id), KSEmoteAction.KlassOfEmote(id)));
    }

    /// <summary>Shows the partner where the card may go, once for each cell; without a cell it goes.</summary>
    public void Hint(int slot, Byte2? cell)
    {
        if (!Sim.Data.Is2v2 || IsFinished || slot == Race) return;
        if (cell is { } at)
        {
            if (hint == (slot, at) || IsBusy(slot) || Shown(slot) is not { } card) return;
            hint = (slot, at);
            Sim.Outbox.Add(KSCardShowDeployHintAction.Create(Sim.Data, Seat, card.CardID, slot, at));
        }
        else if (hint is { } last)
        {
            hint = null;
            Sim.Outbox.Add(KSCardHideDeployHintAction.Create(Sim.Data, Seat, Shown(last.Slot)?.CardID ?? 0, last.Slot, last.Cell));
        }
    }

    /// <summary>After every frame: the waiting card leaves as soon as it can be paid, and the zone follows cores and goals.</summary>
    public void Work()
    {
        if (waiting is { } play)
        {
            var card = Shown(play.Slot);
            if (card is null || IsFinished) waiting = null;
            else if (Crystals >= card.Cost)
            {
                waiting = null;
                Send(play.Slot, play.Cell);
            }
        }
        UpdateZone(Shown(Selected));
    }

    private bool IsFinished => Sim.State == State.FINISH;

    private int Reserved
    {
        get
        {
            var cost = 0;
            for (var slot = 0; slot < plays.Length; slot++)
                if (slot != Race && IsPlayed(slot))
                    cost += plays[slot].Card!.Cost;
            return cost;
        }
    }

    private bool HasRace(KSGlobalEnum.RACE_TYPE race) => Sim.Data.Players[Seat.Index].Race == race;
    private bool IsFree(int slot) => !IsFinished && Shown(slot) is not null && !IsBusy(slot);

    private bool IsPlayed(int slot) =>
        (uint)slot < (uint)plays.Length && plays[slot] is { Card: not null } play && play.Serial == cards.Serial(play.Action);

    private int TurnsUnderWay(int slot) =>
        (uint)slot < (uint)turnsSent.Length ? Math.Max(0, turnsSent[slot] - cards.Turns(slot)) : 0;

    private void Send(int slot, Byte2 cell)
    {
        var card = Shown(slot)!;
        // Marked first: offline the action may run inside the call.
        plays[slot] = new(card, slot, cards.Serial(slot));
        // A card that waited may leave while the player already holds another.
        if (Selected == slot) Deselect();
        Sim.Outbox.Add(card.Def.Type == KSGlobalEnum.CARD_TYPE.COMMON_SKILL
            ? KSCardCastAction.Create(Sim.Data, Seat, card.CardID, slot, cell)
            : KSCardDeployAction.Create(Sim.Data, Seat, card.CardID, slot, cell));
    }

    private void CastRace(Card? target, Byte2 cell)
    {
        plays[Race] = new(cards.RaceCard!.Card, Race, cards.Serial(Race));
        Deselect();
        Sim.Outbox.Add(KSRaceCastAction.Create(Sim.Data, Seat, target?.CardID ?? 0, cell));
    }

    private void Deselect()
    {
        Selected = QXBattleCardSystem.INVALID_CARD_INDEX;
        UpdateZone(null);
    }

    private void UpdateZone(Card? card) => Zone.Follow(card?.Def.DeployRule ?? KSGlobalEnum.CARD_DEPLOY_RULE.FULL_FEILD);

    /// <summary>A card on its way, and the slot whose next played action ends that.</summary>
    private record struct Play(Card? Card, int Action, int Serial);
}
