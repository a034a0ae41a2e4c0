namespace Quorvex.Battle;

/// <summary>A race card and its cool-down. With a capacity it stores charges; without one it is ready or not.</summary>
public sealed class QXRaceCard
{
    private readonly SkillDef? skill;

    internal QXRaceCard(BattleSim sim, QXBattleData.Card card)
    {
        Card = card;
        skill = sim.Content.Skill(card.Def.CallID);
        if (skill is null) return;
        CD = skill.TiggerCond1.Fixed;
        MaxReadyCount = skill.TiggerCond2.Int;
        CurReadyCount = skill.TiggerCond3.Int;
    }

    public QXBattleData.Card Card { get; }

    /// <summary>Seconds needed, and seconds gathered so far. The first wait is the skill's own.</summary>
    public FInt32 CD { get; internal set; }
    public FInt32 CDAmount { get; internal set; }
    public int CurReadyCount { get; internal set; }
    public int MaxReadyCount { get; internal set; }

    /// <summary>The cool-down is over; a card set aside is asked by <see cref="PlayerControl"/>.</summary>
    public bool IsReady => CDAmount >= CD || (MaxReadyCount != 0 && CurReadyCount != 0);

    /// <summary>After a use. Time gathered for the next charge stays.</summary>
    internal void StartCooldown()
    {
        if (MaxReadyCount > 0) CurReadyCount = Math.Clamp(CurReadyCount - 1, 0, MaxReadyCount);
        else if (MaxReadyCount == 0) CDAmount = FInt32.Zero;
        CD = skill?.CD ?? FInt32.Zero;
    }

    internal void DoGameTurn()
    {
        if (MaxReadyCount > 0 && CurReadyCount >= MaxReadyCount) return;
        CDAmount += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        // A charge needs more than its time, the plain cool-down just that.
        if (MaxReadyCount < 1 || CDAmount <= CD) return;
        CurReadyCount = Math.Clamp(CurReadyCount + 1, 0, MaxReadyCount);
        CDAmount = CurReadyCount < MaxReadyCount ? CDAmount - CD : FInt32.Zero;
    }

    /// <summary>Lengthens the wait, or shortens it when negative.</summary>
    internal void AddCDTime(FInt32 cd) => CDAmount -= cd;

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(CD), CD);
        v.Value(nameof(CDAmount), CDAmount);
        v.Value(nameof(CurReadyCount), CurReadyCount);
        v.Value(nameof(MaxReadyCount), MaxReadyCount);
    }
}
