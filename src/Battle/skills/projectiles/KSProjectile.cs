namespace Quorvex.Battle;

/// <summary>Carries a skill's effects to where it was aimed. This kind flies straight there; the others derive from it.</summary>
public class KSProjectile
{
    /// <summary>How the model flies.</summary>
    public enum PROJECTILE_PRESENT { LINE, PROJECT, MAX }

    private protected KSProjectile(ProjectileDef def, KSSkill skill)
    {
        Def = def;
        Skill = skill;
    }

    public ProjectileDef Def { get; }
    public KSSkill Skill { get; }
    public BattleSim Sim => Skill.Sim;

    /// <summary>For the view's own object.</summary>
    [View] public object? Tag { get; set; }

    public KSQuorvexAI? m_Target { get; private set; }
    public bool m_HasTarget { get; private set; }

    /// <summary>The unit that it is seen to leave; without one it starts at a mere point.</summary>
    [View] public KSQuorvexAI? StartAI { get; private set; }
    public FVector3 m_StartPos { get; private protected set; }
    public FVector3 m_TargetPos { get; private protected set; }
    public FVector3 Position { get; private protected set; }

    /// <summary>Arrived and acted; it only waits for its end.</summary>
    public bool m_IsAlreadyDo { get; private protected set; }
    internal FInt32 m_TimeToExpireStamp { get; set; }
    internal FInt32 m_TimeToDelayExpire { get; set; }
    public bool Expired { get; internal set; }

    internal static KSProjectile Create(ProjectileDef def, KSSkill skill) => def.Kind switch
    {
        ProjectileKind.Direction => new KSDirectionProjectile(def, skill),
        ProjectileKind.Boomerang => new KSBoomerangProjectile(def, skill),
        _ => new KSProjectile(def, skill),
    };

    /// <summary>Launches it. A target that walks away is hit all the same, but not followed.</summary>
    internal virtual void Initial(FVector3 from, FVector3 to, KSQuorvexAI? target)
    {
        m_Target = target;
        m_HasTarget = target is not null;
        StartAI = Skill.ProjectAI ?? Skill.OwnAI;
        m_StartPos = from;
        m_TargetPos = to;
        Position = from;
    }

    /// <summary>A frame of its flight.</summary>
    internal virtual void Do()
    {
        if (m_IsAlreadyDo)
        {
            Advance();
            m_TimeToExpireStamp += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
            Expired = m_TimeToExpireStamp >= m_TimeToDelayExpire;
            return;
        }
        if (!Advance()) return;

        if (Skill.scope.DoScope())
        {
            if (m_HasTarget && Skill.Def.ProjectileType != KSSkill.AtOwnersTarget) Skill.DoEffect(Live(m_Target));
            else Skill.DoEffect();
        }
        Skill.CastTriggerSkill();
        Sim.View.ProjectileArrived(this);
        m_IsAlreadyDo = true;
        m_TimeToDelayExpire = Skill.projectileExpireTime;
        Expired = m_TimeToDelayExpire == FInt32.Zero;
    }

    /// <summary>Flies on for a frame and takes the skill's point along. True at the end of the way.</summary>
    private protected bool Advance()
    {
        var rest = m_TargetPos - Position;
        var step = rest.Normalized * Def.Speed * KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        var isThere = step.MagnitudeSqu >= rest.MagnitudeSqu;
        Position = isThere ? m_TargetPos : Position + step;
        Skill.targetPos = Position;
        return isThere;
    }

    internal virtual void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(Def), Def.ID);
        Skill.Visit(ref v);
        v.Value(nameof(m_Target), m_Target);
        v.Value(nameof(m_HasTarget), m_HasTarget);
        v.Value(nameof(m_StartPos), m_StartPos);
        v.Value(nameof(m_TargetPos), m_TargetPos);
        v.Value(nameof(Position), Position);
        v.Value(nameof(m_IsAlreadyDo), m_IsAlreadyDo);
        v.Value(nameof(m_TimeToExpireStamp), m_TimeToExpireStamp);
        v.Value(nameof(m_TimeToDelayExpire), m_TimeToDelayExpire);
        v.Value(nameof(Expired), Expired);
    }
}
