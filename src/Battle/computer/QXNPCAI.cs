using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>
/// The computer player. It reads the battle and plays through the control of its seat, as a human does; its own dice leave
/// those of the battle alone.
/// </summary>
public sealed class QXNPCAI
{
    private readonly QXNPCCheckLogic logic;

    /// <param name="seats">The controls of all seats.</param>
    /// <param name="own">The seat that it plays.</param>
    /// <param name="opponent">The seat whose race its rules are chosen against.</param>
    public QXNPCAI(IReadOnlyList<PlayerControl> seats, int own, int opponent, NpcSettings settings, int seed)
    {
        Seats = seats;
        Control = seats[own];
        Settings = settings;
        Random = new(seed);
        OpponentID = seats[opponent].Seat;
        strategyList = BuildStrategy();
        SpellSkills = new(this);
        logic = new(this);
    }

    public IReadOnlyList<PlayerControl> Seats { get; }
    public PlayerControl Control { get; }
    public NpcSettings Settings { get; }
    public QXBattlePlayerID PlayerID => Control.Seat;
    public QXBattlePlayerID OpponentID { get; }
    public int ownerSide => PlayerID.Side;
    public int enemySide => ownerSide ^ 1;
    public KSGlobalEnum.RACE_TYPE ownerRace => Sim.Data.Players[PlayerID.Index].Race;
    public KSGlobalEnum.RACE_TYPE enemyRace => Sim.Data.Players[OpponentID.Index].Race;

    /// <summary>The rules that its cards bring along, in the order in which they are looked at.</summary>
    public IReadOnlyList<QXStrategy> strategyList { get; }

    /// <summary>How many frames it has played, by which the clocks of its rules go.</summary>
    internal int Frame { get; set; }

    internal BattleSim Sim => Control.Sim;
    internal KSRandom Random { get; }
    internal SpellSkills SpellSkills { get; }

    /// <summary>For sorts in which either of two equal units may come first.</summary>
    internal int RandomTie => Random.Next(2) == 0 ? -1 : 1;

    /// <summary>Every card it may ever play, with special sides, race card and cores.</summary>
    internal IEnumerable<Card> Deck
    {
        get
        {
            var player = Sim.Data.Players[PlayerID.Index];
            return player.DeckCards.SelectMany(card => new[] { card, card.SPCard })
                .Append(player.RaceCard).Concat(player.CoreCard).OfType<Card>();
        }
    }

    /// <summary>After every frame, once the controls have worked.</summary>
    public void Work() => logic.DoLogic();

    private QXStrategy[] BuildStrategy()
    {
        var rules = Sim.Content.Computer;
        var ids = Deck.SelectMany(card => rules.CardStrategies.GetValueOrDefault(card.CardID, [])).Concat(Settings.DeckStrategy).Distinct();
        return
        [
            .. ids.Select(Find).OfType<StrategyDef>().Where(CheckUseStrategySetting).Select(def => new QXStrategy(this, def))
                .OrderByDescending(rule => rule.maxPriority),
        ];

        StrategyDef? Find(int id)
        {
            if (rules.Strategy(id) is not { } def)
            {
                Sim.LogError($"QXNPCAI BuildStrategy [{id}] Miss... Remember Card.CardStrategy.");
                return null;
            }
            var missing = def.ConditionIDs.FirstOrDefault(condition => condition != 0 && rules.Condition(condition) is null);
            if (missing == 0) return def;
            Sim.LogError($"QXStrategy [{id}] needs condition [{missing}], which is missing: it never passes.");
            return null;
        }
    }

    private bool CheckUseStrategySetting(StrategyDef def) =>
        IsFor(def.SelfRace, ownerRace) && IsFor(def.EnemyRace, enemyRace)
        && def.AILevel >= Settings.MinAILevel && def.AILevel <= Settings.MaxAILevel;

    /// <summary>Rules count races from 1; 0 is any.</summary>
    private static bool IsFor(int wanted, KSGlobalEnum.RACE_TYPE race) => wanted == 0 || wanted == (int)race + 1;
}
