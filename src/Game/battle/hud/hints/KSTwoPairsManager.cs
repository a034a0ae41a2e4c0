using System.Globalization;
using System.Numerics;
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
    private double[] releasedAt = [];
    private CardDef? mBattleCard;
    private int used;
    private bool hasMark;

    /// <summary>Where the dragged card is; the ring that it would join turns yellow.</summary>
    public Vector3 Pointer { get; set; }

    /// <summary>Shows the combinations of a card until another comes, or none.</summary>
    public void SetTwoPairs(CardDef? card)
    {
        mBattleCard = card;
        if (card is null)
            Clear();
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

    /// <summary>Whether a card dropped at this point joins one of its combinations.</summary>
    public bool CheckTwoPairs(Vector3 pos, AutoGen.Card card)
    {
        foreach (var way in WaysOf(card))
            if (CheckTwoPairs(pos, way.Type, way.Buff, way.Count, way.Excluded, way.Distance))
                return true;
        return false;
    }

    public bool CheckTwoPairs(Vector3 pos, TWO_PAIRS_TYPE iType, string iCond1, string iCond2, string iCond3, float iDistance)
    {
        if (iType != TWO_PAIRS_TYPE.BUFF_ID || !int.TryParse(iCond2, NumberStyles.Integer, CultureInfo.InvariantCulture, out var count))
            return false;
        Collect(iCond1, iCond3);
        foreach (var middle in MiddlesOf(count, iDistance))
            if (Distance(middle, pos) <= iDistance)
                return true;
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
        if (mBattleCard is not { Record: { } card })
            return;
        Clear();
        foreach (var way in WaysOf(card))
            ShowRings(way);
    }

    protected override void OnDestroyed() => mBattleCard = null;

    private void Clear()
    {
        for (; used > 0; used--)
            m_TwoPairsEffect[used - 1].Node.Parent!.Active = false;
        hasMark = false;
    }

    private void ShowRings(Way way)
    {
        if (way.Type != TWO_PAIRS_TYPE.BUFF_ID || !int.TryParse(way.Count, NumberStyles.Integer, CultureInfo.InvariantCulture, out var count))
            return;
        Collect(way.Buff, way.Excluded);
        var (nearest, distance) = ((Image?)null, way.Distance);
        foreach (var middle in MiddlesOf(count, way.Distance))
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
    private IEnumerable<Vector3> MiddlesOf(int count, float distance)
    {
        if (count == 1)
        {
            foreach (var unit in m_AIList)
                yield return unit.Position.ToVector3();
            yield break;
        }
        if (count < 1 || m_AIList.Count < count)
            yield break;
        FindPairs(distance);
        for (var i = 0; i < m_AIList.Count / count && i < mPairList.Count; i++)
            yield return mPairList[i].Middle;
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
            var place = mPairList.FindIndex(pair => pair.Distance > best);
            mPairList.Insert(place < 0 ? mPairList.Count : place, new(best, (from + nearest) / 2));
        }
    }

    private void Collect(string buff, string excluded)
    {
        m_AIList.Clear();
        if (QXBattle.Instance is not { Sim: { } sim } || !int.TryParse(buff, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id))
            return;
        var rule = int.TryParse(excluded, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? sim.Content.Exclusion(number) : null;
        AddUnits(sim, KSGlobalEnum.UNIT_MOVE_TYPE.FLY, id, rule);
        AddUnits(sim, KSGlobalEnum.UNIT_MOVE_TYPE.GROUND, id, rule);
    }

    private void AddUnits(BattleSim sim, KSGlobalEnum.UNIT_MOVE_TYPE kind, int buff, KSScopeExcluded? rule)
    {
        var units = sim.Units.AIMoveTypeMap(sim.Data.MainSide, kind);
        for (var i = 0; i < units.Count; i++)
            if (!units[i].IsDeadOrWillDestroy && rule?.CheckExcluded(units[i]) != true && units[i].HasBuff(buff))
                m_AIList.Add(units[i]);
    }

    private static float Distance(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));

    /// <summary>In the order in which they are shown.</summary>
    private static Way[] WaysOf(AutoGen.Card card) =>
    [
        new((TWO_PAIRS_TYPE)card.TwoPairs2ShowType, card.Show2Cond1, card.Show2Cond2, card.Show2Cond3, (float)card.TwoPairs2Distance),
        new((TWO_PAIRS_TYPE)card.TwoPairs3ShowType, card.Show3Cond1, card.Show3Cond2, card.Show3Cond3, (float)card.TwoPairs3Distance),
        new((TWO_PAIRS_TYPE)card.TwoPairs1ShowType, card.Show1Cond1, card.Show1Cond2, card.Show1Cond3, (float)card.TwoPairs1Distance),
    ];

    private readonly record struct Way(TWO_PAIRS_TYPE Type, string Buff, string Count, string Excluded, float Distance);

    private readonly record struct Pair(float Distance, Vector3 Middle);
}
