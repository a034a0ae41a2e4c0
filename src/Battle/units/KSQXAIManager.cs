namespace Quorvex.Battle;

/// <summary>All units of a battle: their frame, their files by type, movement and weight, and their end.</summary>
public sealed class KSQXAIManager
{
    private const int Sides = 2;
    private const int HeaviestThatCollides = 6;

    private readonly BattleSim sim;
    private readonly UnitCollisions collisions;
    private readonly List<KSQuorvexAI> mAliveAIs = new(32);
    private readonly List<KSQuorvexAI> mNewAliveAI = new(16);
    private readonly List<AIWithTimer> mNewDeadAI = new(16);
    private readonly UnitList[,] byType = new UnitList[Sides, (int)KSGlobalEnum.UNIT_TYPE.MAX];
    private readonly UnitList[,] byMove = new UnitList[Sides, (int)KSGlobalEnum.UNIT_MOVE_TYPE.MAX];
    private readonly UnitList[] mCollideAI = new UnitList[HeaviestThatCollides + 1];
    private readonly UnitList[] mCollideFlyAI = new UnitList[HeaviestThatCollides + 1];
    private short mSIDCount;
    [Cache] private int searches;

    internal KSQXAIManager(BattleSim sim)
    {
        this.sim = sim;
        collisions = new(sim);
        for (var side = 0; side < Sides; side++)
        {
            for (var type = 0; type < byType.GetLength(1); type++)
                byType[side, type] = new(32);
            for (var move = 0; move < byMove.GetLength(1); move++)
                byMove[side, move] = new(32);
        }
        for (var weight = 0; weight <= HeaviestThatCollides; weight++)
        {
            mCollideAI[weight] = new(16);
            mCollideFlyAI[weight] = new(16);
        }
    }

    /// <summary>Oldest first. The dead stay in here until they are hidden.</summary>
    public IReadOnlyList<KSQuorvexAI> AliveAIs => mAliveAIs;

    /// <summary>With those that work from the next frame on: all that can be seen.</summary>
    public IEnumerable<KSQuorvexAI> OnField => mAliveAIs.Concat(mNewAliveAI);

    /// <summary>The living of a side. These lists change at once on spawn, death and weight: collect from them, then act.</summary>
    public UnitList AIUnitTypeMap(int side, KSGlobalEnum.UNIT_TYPE type) => byType[side, (int)type];
    public UnitList AIMoveTypeMap(int side, KSGlobalEnum.UNIT_MOVE_TYPE type) => byMove[side, (int)type];

    /// <summary>How far a level is between the first and the highest, from 0 to 1.</summary>
    public static FInt32 ConvertLevelRatio(int level, int maxLevel) =>
        maxLevel < 2 || level >= maxLevel ? FInt32.One : FInt32.FromDivide(level - 1, maxLevel - 1);

    internal short NextSID() => mSIDCount++;

    /// <summary>A number for a search that must not take a unit twice: it marks each with <see cref="KSQuorvexAI.FoundBySearch"/>.</summary>
    internal int NextSearch() => ++searches;

    internal void DoGameTurn()
    {
        mAliveAIs.AddRange(mNewAliveAI);
        mNewAliveAI.Clear();
        for (var i = 0; i < mAliveAIs.Count; i++)
            Work(mAliveAIs[i]);
        RetireDead();
        ResolveCollisions();
    }

    internal void ResolveCollisions()
    {
        collisions.Resolve(mCollideAI, withRiver: true);
        collisions.Resolve(mCollideFlyAI, withRiver: false);
    }

    /// <summary>Takes in a unit at the end of its set-up; it works from the next frame on.</summary>
    internal void RegisterAI(KSQuorvexAI unit)
    {
        if (IsManaged(unit)) return;
        mNewAliveAI.Add(unit);
        AddAIToMap(unit, unit.Def.Weight);
    }

    /// <summary>Files a unit, or files it anew under another weight.</summary>
    internal void AddAIToMap(KSQuorvexAI unit, int weight)
    {
        if (unit.mWeight == weight) return;
        RemoveAIFromMap(unit);
        unit.mWeight = weight;
        byType[unit.Side, (int)unit.UnitType].AddFirst(unit);
        byMove[unit.Side, (int)unit.Def.FlyUnit].AddFirst(unit);
        Bucket(unit, weight)?.AddFirst(unit);
    }

    internal void RemoveAIFromMap(KSQuorvexAI unit)
    {
        if (unit.mWeight is not { } weight) return;
        unit.mWeight = null;
        byType[unit.Side, (int)unit.UnitType].Remove(unit);
        byMove[unit.Side, (int)unit.Def.FlyUnit].Remove(unit);
        Bucket(unit, weight)?.Remove(unit);
    }

    /// <summary>Ends a unit.</summary>
    /// <param name="destroy">It also leaves the battle: hidden in this frame, gone three seconds later.</param>
    /// <param name="recycle">It leaves without dying.</param>
    internal void MarkDeadAI(KSQuorvexAI unit, bool destroy, bool recycle)
    {
        if (!IsManaged(unit)) return;
        if (destroy && recycle) unit.WillBeDestroy();
        else if (!unit.IsDead) unit.Death();
        RemoveAIFromMap(unit);
        if (!destroy) return;
        mNewAliveAI.Remove(unit);
        for (var i = 0; i < mNewDeadAI.Count; i++)
            if (mNewDeadAI[i].Unit == unit)
                return;
        mNewDeadAI.Add(new(unit));
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(mSIDCount), mSIDCount);
        Visit(ref v, nameof(mAliveAIs), mAliveAIs);
        Visit(ref v, nameof(mNewAliveAI), mNewAliveAI);
        for (var i = 0; i < mNewDeadAI.Count; i++)
        {
            v.Value(nameof(mNewDeadAI), mNewDeadAI[i].Unit.SID);
            v.Value(nameof(mNewDeadAI), mNewDeadAI[i].ElpasedTime);
        }
        foreach (var list in byType) Visit(ref v, nameof(AIUnitTypeMap), list);
        foreach (var list in byMove) Visit(ref v, nameof(AIMoveTypeMap), list);
        foreach (var list in mCollideAI) Visit(ref v, nameof(mCollideAI), list);
        foreach (var list in mCollideFlyAI) Visit(ref v, nameof(mCollideFlyAI), list);
    }

    private static void Visit<V>(ref V v, string name, List<KSQuorvexAI> units) where V : struct, IStateVisitor
    {
        for (var i = 0; i < units.Count; i++)
        {
            v.Begin(name, units[i].SID);
            units[i].Visit(ref v);
            v.End();
        }
    }

    private static void Visit<V>(ref V v, string name, UnitList units) where V : struct, IStateVisitor
    {
        for (var i = 0; i < units.Count; i++)
            v.Value(name, units[i].SID);
    }

    private void Work(KSQuorvexAI unit)
    {
        try
        {
            if (unit.Removed) return;
            if (unit.IsDead) unit.UpdateDeathStateOnly();
            else unit.Work();
        }
        catch (Exception error) when (sim.Survives(error, unit.Def)) { }
    }

    private void RetireDead()
    {
        for (var i = 0; i < mNewDeadAI.Count; i++)
        {
            var dead = mNewDeadAI[i];
            if (dead.ElpasedTime == FInt32.Zero)
            {
                mAliveAIs.Remove(dead.Unit);
                sim.View.UnitHidden(dead.Unit);
            }
            mNewDeadAI[i] = dead with { ElpasedTime = dead.ElpasedTime + KSGlobalDefine.GAME_FRAME_FIXED_SECONDS };
        }
        for (var i = 0; i < mNewDeadAI.Count;)
        {
            if (mNewDeadAI[i].ElpasedTime < KSGlobalDefine.GAME_UNIT_DESTROY_DELAY)
            {
                i++;
                continue;
            }
            var unit = mNewDeadAI[i].Unit;
            mNewDeadAI.RemoveAt(i);
            unit.Removed = true;
            sim.View.UnitRemoved(unit);
        }
    }

    private bool IsManaged(KSQuorvexAI unit) => mAliveAIs.Contains(unit) || mNewAliveAI.Contains(unit);

    // Weight 0 never collides, nor does anything too heavy to be pushed.
    private UnitList? Bucket(KSQuorvexAI unit, int weight) => weight is < 1 or > HeaviestThatCollides
        ? null
        : (unit.Def.FlyUnit == KSGlobalEnum.UNIT_MOVE_TYPE.FLY ? mCollideFlyAI : mCollideAI)[weight];

    private readonly record struct AIWithTimer(KSQuorvexAI Unit, FInt32 ElpasedTime = default);
}
