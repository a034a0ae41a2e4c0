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

    /// <summary>A cast inside so many others does not happen: records that lead in circles must not end the battle.</summary>
    private const int DeepestCast = 127;

    // ProjectileType; with any other value one projectile flies to the scope's point.
    private const int AtEachTarget = 1;
    internal const int AtOwnersTarget = 2;

    private readonly List<KSEffect> m_EffectList = [];
    private readonly KSQuorvexAI? m_OwnAI;
    private KSSkill? m_TriggeredSkill;

    /// <param name="ownAI">The unit that owns the skill; none for cards.</param>
    internal KSSkill(BattleSim sim, SkillDef def, KSQuorvexAI? ownAI, QXBattlePlayerID playerID, int level, FInt32 levelRatio)
    {
        Sim = sim;
        Def = def;
        m_OwnAI = ownAI;
        PlayerID = playerID;
        this.level = level;
        this.levelRatio = levelRatio;
        Initial();
    }

    public BattleSim Sim { get; }
    public SkillDef Def { get; }

    /// <summary>The unit that owns the skill. None for cards, and once the unit is gone.</summary>
    public KSQuorvexAI? OwnAI => Live(m_OwnAI);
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

    /// <summary>The unit that its projectiles are seen to leave instead of the owner.</summary>
    [View] internal KSQuorvexAI? ProjectAI { get; set; }

    public KSSkillScope scope { get; private set; } = null!;
    public IReadOnlyList<KSEffect> effectList => m_EffectList;
    internal KSSkillTriggerCond? TriggerCond { get; private set; }

    /// <summary>Casts if the skill's condition holds; without one never.</summary>
    internal virtual void CheckConditionThenCast()
    {
        if (TriggerCond?.CheckConditon() == true) Cast();
    }

    /// <summary>Casts at <see cref="targetPos"/>, whatever the condition.</summary>
    internal void Cast() => Cast(null);

    /// <summary>A cast of a player, from a point to a point.</summary>
    internal void Cast(QXBattlePlayerID playerID, FVector3 from, FVector3 to)
    {
        PlayerID = playerID;
        targetPos = to;
        Cast(from);
    }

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

    /// <summary>Rolls for the follow-up skill and casts it at the same point.</summary>
    internal void CastTriggerSkill()
    {
        if (Sim.Content.Skill(Def.TriggeredSkill) is not { } def || !Sim.Data.NextProb(Def.TriggeredProb)) return;
        // Built at first use, so that records which point in circles do no harm before.
        var next = def == Def ? this : m_TriggeredSkill ??= new KSTriggeredSkill(def, this);
        next.targetPos = targetPos;
        next.Cast();
    }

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
        if (m_TriggeredSkill is null) return;
        v.Begin(nameof(m_TriggeredSkill));
        m_TriggeredSkill.Visit(ref v);
        v.End();
    }

    /// <summary>The condition that the kind of skill has, if any.</summary>
    private protected virtual KSSkillTriggerCond? CreateSkillTriggerCond() => null;

    /// <summary>Whether targets are told of a hit that is on its way.</summary>
    private protected virtual bool Predicts => false;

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
        if (Def.TriggeredSkill != 0 && Sim.Content.Skill(Def.TriggeredSkill) is null)
            Sim.LogError($"KSSkill Skill[{Def.ID}] TriggeredSkill[{Def.TriggeredSkill}] Miss...");
        if (Def.ProjectileID != 0 && Sim.Content.Projectile(Def.ProjectileID) is null)
            Sim.LogError($"KSSkill Skill[{Def.ID}] ProjectileID[{Def.ProjectileID}] is not loaded.");
    }

    private void Cast(FVector3? from)
    {
        if (Sim.CastDepth >= DeepestCast)
        {
            Sim.LogError($"KSSkill Skill[{Def}] is cast inside too many others.");
            return;
        }
        Sim.CastDepth++;
        try { CastNow(from); }
        finally { Sim.CastDepth--; }
    }

    private void CastNow(FVector3? from)
    {
        var projectile = Sim.Content.Projectile(Def.ProjectileID);
        if (Def.ProjectileType == AtOwnersTarget && projectile is not null && OwnAI is { } shooter)
        {
            if (TargetOf(shooter) is null) return;
        }
        else if (!scope.DoScope()) return;

        OwnAI?.GlobalStateCheckCondition(KSCondLogic.CondType.CAST, Def.ID);
        if (projectile is not null) Launch(projectile, from ?? GetProjectPos());
        else if (Def.ProjectileID == 0) ActAtOnce();
    }

    private void ActAtOnce()
    {
        if (Predicts)
            for (var i = 0; i < m_EffectList.Count; i++)
                for (var target = 0; target < scope.TargetList.Count; target++)
                    m_EffectList[i].DoPredict(scope.TargetList[target]);
        DoEffect();
        Sim.View.SkillCue(Def.ID, OwnAI, OwnAI is null ? targetPos : scope.SeenAt);
        CastTriggerSkill();
    }

    private void Launch(ProjectileDef def, FVector3 from)
    {
        switch (Def.ProjectileType)
        {
            case AtEachTarget:
                for (var i = 0; i < scope.TargetList.Count; i++)
                    Launch(def, from, scope.TargetList[i]);
                return;
            case AtOwnersTarget:
                if (OwnAI is { } shooter && TargetOf(shooter) is { } aim) Launch(def, from, aim);
                return;
            default:
                targetPos = scope.TargetPos;
                Launch(def, from, null);
                return;
        }
    }

    private void Launch(ProjectileDef def, FVector3 from, KSQuorvexAI? target)
    {
        if (target is not null)
        {
            targetPos = target.Position;
            if (Predicts && def.Kind == ProjectileKind.Straight)
                for (var i = 0; i < m_EffectList.Count; i++)
                    m_EffectList[i].DoPredict(target);
        }
        var projectile = KSProjectile.Create(def, this);
        projectile.Initial(from, targetPos, target);
        Sim.Scene.AddProjectile(projectile);
        Sim.View.SkillCue(Def.ID, OwnAI, targetPos);
    }

    private static KSQuorvexAI? TargetOf(KSQuorvexAI shooter) => shooter.HiTarget ?? Live(shooter.Target);
}
