namespace Quorvex.Battle;

/// <summary>One action of a player in 32 bits: the only thing clients tell each other in a match.</summary>
public readonly partial struct KSLSAction : IEquatable<KSLSAction>
{
    public const byte CardDeploy = 0;
    public const byte CardCast = 1;
    public const byte RaceCast = 2;
    public const byte Emote = 3;
    public const byte CoreDeath = 4;
    public const byte SelectCard = 5;
    public const byte TurnCard = 6;
    public const byte CardShowDeployHint = 7;
    public const byte CardHideDeployHint = 8;
    public const byte INVSIG = 9;
    public const byte GuardianCast = 14;
    public const byte MatchOver = 15;

    /// <summary>What was wrong with a player's action.</summary>
    public enum InvSig { InvCostDep, InvCoordDep, InvCardDep, InvCardCast }

    /// <summary>A card by its place in the player's deck, or that card's special side.</summary>
    public readonly record struct Card(bool SP, byte Index);

    private readonly int packed;

    public KSLSAction(int packed) => this.packed = packed;

    public int PackedValue => packed;

    public QXBattlePlayerID PlayerID { get => new(Bits(14, 2)); init => packed = With(14, 2, value.Index); }
    public byte ActionType { get => (byte)Bits(10, 4); init => packed = With(10, 4, value); }

    /// <summary>A number of the action's own; it shares its bits with the cell.</summary>
    public short Caster { get => (short)Bits(0, 10); init => packed = With(0, 10, value); }

    public Byte2 GridIndex
    {
        get => new((byte)Bits(5, 5), (byte)Bits(0, 5));
        init
        {
            packed = With(5, 5, value.x);
            packed = With(0, 5, value.y);
        }
    }

    public Card CasterCard
    {
        get => new(Bits(19, 1) != 0, (byte)Bits(16, 3));
        init
        {
            packed = With(19, 1, value.SP ? 1 : 0);
            packed = With(16, 3, value.Index);
        }
    }

    public bool HasCard { get => Bits(20, 1) != 0; init => packed = With(20, 1, value ? 1 : 0); }

    /// <summary>The hand slot that the card was played from.</summary>
    public byte CardIndex { get => (byte)Bits(21, 3); init => packed = With(21, 3, value); }

    public static void Pack(ByteWriter writer, KSLSAction value) => writer.Int32(value.PackedValue);
    public static KSLSAction Unpack(ref ByteReader reader) => new(reader.Int32());

    /// <summary>Carries the action out. One that makes no sense is logged and dropped, alike on every client.</summary>
    public void Do(BattleSim sim)
    {
        if (PlayerID.Index >= sim.Data.PlayerCount)
        {
            sim.LogError($"[KSLSAction] no player for {this}");
            return;
        }
        switch (ActionType)
        {
            case CardDeploy: KSCardDeployAction.Do(sim, this); break;
            case CardCast: KSCardCastAction.Do(sim, this); break;
            case RaceCast: KSRaceCastAction.Do(sim, this); break;
            case Emote: KSEmoteAction.Do(sim, this); break;
            case SelectCard or TurnCard: KSCardUserAction.Do(sim, this); break;
            case CardShowDeployHint: KSCardShowDeployHintAction.Do(sim, this); break;
            case CardHideDeployHint: KSCardHideDeployHintAction.Do(sim, this); break;
            case GuardianCast: KSGuardianCastAction.Do(sim, this); break;
        }
    }

    public bool Equals(KSLSAction other) => PackedValue == other.PackedValue;
    public override bool Equals(object? obj) => obj is KSLSAction other && Equals(other);
    public override int GetHashCode() => PackedValue;
    public static bool operator ==(KSLSAction a, KSLSAction b) => a.PackedValue == b.PackedValue;
    public static bool operator !=(KSLSAction a, KSLSAction b) => a.PackedValue != b.PackedValue;
    public override string ToString() => $"action {ActionType} of {PlayerID} ({PackedValue:x8})";

    private int Bits(int from, int count) => packed >> from & (1 << count) - 1;

    private int With(int from, int count, int value)
    {
        var mask = (1 << count) - 1 << from;
        return packed & ~mask | value << from & mask;
    }
}
