namespace Quorvex.Battle;

public partial class QXBattleData
{
    /// <summary>A card of a player in this battle.</summary>
    public sealed partial class Card(CardDef def, int level)
    {
        public CardDef Def { get; } = def;
        public int CardID => Def.ID;
        public int Level { get; } = level;

        /// <summary>The other side of a card that can be turned.</summary>
        public Card? SPCard { get; internal set; }

        /// <summary>This is a special side, which the player turned to.</summary>
        public bool Intiative { get; internal set; }

        /// <summary>This card has its special ability always on.</summary>
        public bool Passive { get; internal set; }

        /// <summary>The crystals it costs now.</summary>
        public int Cost { get; internal set; } = def.Cost;
        public int OriginalCost => Def.Cost;
        public int DeployCount { get; internal set; }

        /// <summary>Gives both sides their own cost back.</summary>
        public void Reset()
        {
            Cost = OriginalCost;
            if (SPCard is { } other) other.Cost = other.OriginalCost;
        }

        internal void Visit<V>(ref V v) where V : struct, IStateVisitor
        {
            v.Value(nameof(CardID), CardID);
            v.Value(nameof(Cost), Cost);
            v.Value(nameof(DeployCount), DeployCount);
        }
    }
}
