using System.Globalization;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// Draws rings around own units that the dragged card would combine with, and lends out the rings that show how far a card
/// reaches.
/// </summary>
public sealed class KSTwoPairsManager : Component
{
    public enum TWO_PAIRS_TYPE { NONE, BUFF_ID, MY_CORE, ENEMY_CORE, MY_CARD_ON_TABLE, MAX }

    private const double ReleaseTime = 0.2;
    private const float Height = 0.1f;

    private static readonly Color Free = new(1, 1, 1, 0.75f), Marked = new(1, 1, 0, 0.75f);

    [Slot] private Image[] m_TwoPairsEffect = [];
    [Slot] private KSUnitRange[] m_UnitRange = [];

    private readonly List<KSQuorvexAI> m_AIList = [];
    private readonly List<Pair> mPairList = [];
    private readonly List<Vector3> middles = [];
    private readonly Dictionary<AutoGen.Card, Way[]> known = [];
    private Way[] ways = [];
    private double[] releasedAt = [];
    private int used;
    private bool hasMark;

    /// <summary>Where the dragged card is; the ring that it would join turns yellow.</summary>
    public Vector3 Pointer { get; set; }

    /// <summary>Shows the combinations of a card until another comes, or none.</summary>
    public void SetTwoPairs(CardDef? card)
    {
        ways = card is null ? [] : WaysOf(card.Record);
        ShowAll();
    }

    /// <summary>A ring to be placed and given back; null when all are in use.</summary>
    public KSUnitRange? ShowUnitRange(float max, float min)
    {
        for (var i = 0; i < m_UnitRange.Length; i++)
        {
            if (releasedAt[i] > 0 || m_UnitRange[i].Node.Active)
                continue;
            m_UnitRange[i].Node.Active = true;
            m_UnitRange[i].SetRange(max, min);
            return m_UnitRange[i];
        }
        return null;
    }

    /// <summary>Takes a ring back. It stays for a moment, so that it does not blink when the next card follows.</summary>
    public void HideUnitRange(KSUnitRange iRange)
    {
        if (Array.IndexOf(m_UnitRange, iRange) is var place and >= 0)
            releasedAt[place] = Clock.Now;
    }

    /// <summary>Whether any of a card's combinations stands on the field.</summary>
    public bool HasTwoPairs(AutoGen.Card card)
    {
        foreach (var way in WaysOf(card))
        {
            FindMiddles(way);
            if (middles.Count > 0)
                return true;
        }
        return false;
    }

    /// <summary>Whether a card dropped at this point joins one of its combinations.</summary>
    public bool CheckTwoPairs(Vector3 pos, AutoGen.Card card)
    {
        foreach (var way in WaysOf(card))
        {
            FindMiddles(way);
            foreach (var middle in middles)
                if (Distance(middle, pos) <= way.Distance)
                    return true;
        }
        return false;
    }

    protected override void OnCreate() => releasedAt = new double[m_UnitRange.Length];

    protected override void OnFrame()
    {
        for (var i = 0; i < releasedAt.Length; i++)
            if (releasedAt[i] > 0 && Clock.Now - releasedAt[i] >= ReleaseTime)
            {
                releasedAt[i] = 0;
                m_UnitRange[i].Node.Active = false;
            }
        if (ways.Length > 0)
            ShowAll();
    }

    private void ShowAll()
    {
        var before = used;
        (used, hasMark) = (0, false);
        foreach (var way in ways)
            ShowRings(way);
        for (var i = used; i < before; i++)
            m_TwoPairsEffect[i].Node.Parent!.Active = false;
    }

    private void ShowRings(Way way)
    {
        FindMiddles(way);
        var (nearest, distance) = ((Image?)null, way.Distance);
        foreach (var middle in middles)
        {
            if (used == m_TwoPairsEffect.Length)
                break;
            var ring = m_TwoPairsEffect[used++];
            ring.Color = Free;
            ring.Rectangle.Size = new(2 * way.Distance);
            ring.Node.Parent!.WorldPosition = middle with { Y = Height };
            ring.Node.Parent.Active = true;
            if (Distance(middle, Pointer) is var away && (away < distance || (nearest is null && away <= distance)))
                (nearest, distance) = (ring, away);
        }
        if (nearest is null || hasMark)
            return;
        nearest.Color = Marked;
        hasMark = true;
    }

    /// <summary>The middles of the single units, or of the pairs that are near enough, nearest first.</summary>
    private void FindMiddles(Way way)
    {
        middles.Clear();
        m_AIList.Clear();
        if (way.Count < 1 || QXBattle.Instance is not { Sim: { } sim })
            return;
        var rule = way.Excluded > 0 ? sim.Content.Exclusion(way.Excluded) : null;
        AddUnits(sim, KSGlobalEnum.UNIT_MOVE_TYPE.FLY, way.Buff, rule);
        AddUnits(sim, KSGlobalEnum.UNIT_MOVE_TYPE.GROUND, way.Buff, rule);
        if (way.Count == 1)
        {
            foreach (var unit in m_AIList)
                middles.Add(unit.Position.ToVector3());
            return;
        }
        FindPairs(way.Distance);
        for (var i = 0; i < m_AIList.Count / way.Count && i < mPairList.Count; i++)
            middles.Add(mPairList[i].Middle);
    }

    private void FindPairs(float distance)
    {
        mPairList.Clear();
        for (var i = 0; i < m_AIList.Count; i++)
        {
            var (from, best, nearest) = (m_AIList[i].Position.ToVector3(), float.PositiveInfinity, default(Vector3));
            for (var k = i + 1; k < m_AIList.Count; k++)
                if (m_AIList[k].Position.ToVector3() is var to && Distance(from, to) is var away && away < best)
                    (best, nearest) = (away, to);
            if (best > distance)
                continue;
            var place = mPairList.Count;
            while (place > 0 && mPairList[place - 1].Distance > best)
                place--;
            mPairList.Insert(place, new(best, (from + nearest) / 2));
        }
    }

    private void AddUnits(BattleSim sim, KSGlobalEnum.UNIT_MOVE_TYPE kind, int buff, KSScopeExcluded? rule)
    {
        var units = sim.Units.AIMoveTypeMap(sim.Data.MainSide, kind);
        for (var i = 0; i < units.Count; i++)
            if (!units[i].IsDeadOrWillDestroy && rule?.CheckExcluded(units[i]) != true && units[i].Buffs.HasBuff(buff))
                m_AIList.Add(units[i]);
    }

    private static float Distance(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));

    /// <summary>The combinations that are known, in the order in which they are shown.</summary>
    private Way[] WaysOf(AutoGen.Card card)
    {
        if (known.TryGetValue(card, out var found))
            return found;
        Way[] all =
        [
            Way.Of(card.TwoPairs2ShowType, card.Show2Cond1, card.Show2Cond2, card.Show2Cond3, card.TwoPairs2Distance),
            Way.Of(card.TwoPairs3ShowType, card.Show3Cond1, card.Show3Cond2, card.Show3Cond3, card.TwoPairs3Distance),
            Way.Of(card.TwoPairs1ShowType, card.Show1Cond1, card.Show1Cond2, card.Show1Cond3, card.TwoPairs1Distance),
        ];
        return known[card] = [.. all.Where(way => way.Count > 0)];
    }

    /// <summary>So many units with a buff, near enough together.</summary>
    private readonly record struct Way(int Buff, int Count, int Excluded, float Distance)
    {
        public static Way Of(int type, string buff, string count, string excluded, double distance) =>
            (TWO_PAIRS_TYPE)type == TWO_PAIRS_TYPE.BUFF_ID ? new(Number(buff), Number(count), Number(excluded), (float)distance) : default;

        private static int Number(string text) =>
            int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    private readonly record struct Pair(float Distance, Vector3 Middle);
}
