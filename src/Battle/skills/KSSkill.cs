namespace Quorvex.Battle;

/// <summary>
/// A skill: its scope finds the targets, its effects act on them, at once or when a projectile arrives, and a follow-up
/// skill may come after.
/// </summary>
public class KSSkill
{
    public enum SKILL_TYPE { CARD, RACE, UNIT, DONT_KNOW, LAUNCH, HINT }

    public enum SKILL_SCOPE
    {
        SELF, BATTLE_RESOURCE, SPECIFIC, DIRECTION, AREA, CATAPULT, DRAW, HIT, RIDE, DEVIL, TWO_GROUP, LINK_AI, RANDOM_POS, MAX,
    }

    private readonly List<KSEffect> m_EffectList = [];

    /// <param name="ownAI">The unit that owns the skill; none for cards.</param>
    internal KSSkill(BattleSim sim, SkillDef def, KSQuorvexAI? ownAI, QXBattlePlayerID playerID, int level, FInt32 levelRatio)
    {
        Sim = sim;
        Def = def;
        OwnAI = ownAI;
        PlayerID = playerID;
        this.level = level;
        this.levelRatio = levelRatio;
        Initial();
    }

    public BattleSim Sim { get; }
    public SkillDef Def { get; }
    public KSQuorvexAI? OwnAI { get; }
    public QXBattlePlayerID PlayerID { get; internal set; }
    public int ownerSide => PlayerID.Side;
    public int enemySide => ownerSide ^ 1;
    public int level { get; }
    public FInt32 levelRatio { get; }

    /// <summary>The point it is aimed at.</summary>
    public FVector3 targetPos { get; internal set; }

    /// <summary>A life time for its projectiles, set by an effect.</summary>
    public FInt32 projectileExpireTime { get; internal set; }

    /// <summary>Where its projectiles start instead of at the owner.</summary>
    internal FVector3? ProjectPos { get; set; }

    public KSSkillScope scope { get; private set; } = null!;
    public IReadOnlyList<KSEffect> effectList => m_EffectList;
    internal KSSkillTriggerCond? TriggerCond { get; private set; }

    /// <summary>Built at first use, so that records which point in circles do no harm.</summary>
    internal KSSkill? TriggeredSkill => throw new NotImplementedException("G skills");

    /// <summary>Casts if the skill's condition holds; without one never.</summary>
    internal virtual void CheckConditionThenCast() => throw new NotImplementedException("G skills");

    internal virtual void Cast() => throw new NotImplementedException("G skills");

    /// <summary>A cast of a player, from a point to a point.</summary>
    internal void Cast(QXBattlePlayerID playerID, FVector3 from, FVector3 to) => throw new NotImplementedException("G skills");

    /// <summary>Has every effect act on the scope's targets, or on one unit.</summary>
    internal void DoEffect()
    {
        for (var i = 0; i < m_EffectList.Count; i++)
            m_EffectList[i].DoEffect();
    }

    internal void DoEffect(KSQuorvexAI? target)
    {
        for (var i = 0; i < m_EffectList.Count; i++)
            m_EffectList[i].DoEffect(target);
    }

    internal void CastTriggerSkill() => throw new NotImplementedException("G skills");

    public FVector3 GetProjectPos() => ProjectPos ?? OwnAI?.ProjectPoint ?? FVector3.Zero;

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(Def), Def.ID);
        v.Value(nameof(PlayerID), PlayerID);
        v.Value(nameof(targetPos), targetPos);
        v.Value(nameof(projectileExpireTime), projectileExpireTime);
        v.Value(nameof(ProjectPos), ProjectPos is not null);
        v.Value(nameof(ProjectPos), ProjectPos ?? default);
        TriggerCond?.Visit(ref v);
        scope.Visit(ref v);
    }

    /// <summary>The condition that the kind of skill has, if any.</summary>
    private protected virtual KSSkillTriggerCond? CreateSkillTriggerCond() => null;

    private void Initial()
    {
        TriggerCond = CreateSkillTriggerCond();
        TriggerCond?.Initial(this);
        scope = KSSkillScope.Create(this);
        for (var i = 0; i < Def.EffectIDs.Count; i++)
        {
            var id = Def.EffectIDs[i];
            if (id == 0) continue;
            if (Sim.Content.Effect(id) is { } effect) m_EffectList.Add(KSEffect.CreateEffect(this, effect));
            else Sim.LogError($"KSSkill Skill[{Def}] Effect{i + 1}ID[{id}] Miss...");
        }
    }
}
