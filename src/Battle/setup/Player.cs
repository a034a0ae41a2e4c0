namespace Quorvex.Battle;

public partial class QXBattleData
{
    /// <summary>A player as the battle knows him.</summary>
    public sealed class Player(QXBattlePlayerID playerID)
    {
        public QXBattlePlayerID PlayerID { get; } = playerID;

        /// <summary>What he was made from; it also goes into the record of the match.</summary>
        [Cache] public QXNetPlayerData Entry { get; internal set; } = new();
        public int AccountID { get; set; }
        public string Name => Entry.Name;
        public string GuildName => Entry.GuildName;
        public string GuildIcon => Entry.GuildIcon;
        public string GuildIconBackground => Entry.GuildIconBackground;
        public int Level => Entry.Level;
        public int Trophy => Entry.Trophy;
        public bool Subscribed => Entry.Subscribed;
        public KSGlobalEnum.RACE_TYPE Race => Entry.Race;

        /// <summary>In deck order, by which actions name them.</summary>
        public IReadOnlyList<Card> DeckCards { get; set; } = [];

        /// <summary>The same cards in the order in which they are dealt.</summary>
        public IReadOnlyList<Card> HandCards { get; internal set; } = [];
        public RaceDef? RaceData { get; internal set; }
        public Card? RaceCard { get; internal set; }

        /// <summary>Three entries, each of which may be empty or the same card as another.</summary>
        public IReadOnlyList<Card?> CoreCard { get; internal set; } = [null, null, null];
        public int DeckRandomSeed { get; internal set; }

        /// <summary>All cards of the player by card number: deck, special sides, race and cores.</summary>
        public Dictionary<int, Card> DeckMap { get; } = new(16);

        internal void Visit<V>(ref V v) where V : struct, IStateVisitor
        {
            for (var i = 0; i < DeckCards.Count; i++)
            {
                v.Begin(nameof(DeckCards), i);
                DeckCards[i].Visit(ref v);
                DeckCards[i].SPCard?.Visit(ref v);
                v.End();
            }
        }
    }
}
