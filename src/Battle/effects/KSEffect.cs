namespace Quorvex.Battle;

/// <summary>What a skill does to its targets. It keeps nothing but its parameters. This kind does nothing.</summary>
public class KSEffect
{
    public enum EFFECT_TYPE
    {
        NONE, DAMAGE, BUFF, BATTLE_RESOURCE, CARD_RESOURCE, RACE_SKILL_CD, FORCE_BACK, SUMMON, RIDICULE, TELEPORT, RAID, AMBUSH,
        RECYCLE, RECYCLE_BUFF, TRIGGER_SKILL, RIDE, LINK_AI, CANCEL_LINK, FUSION_ELEMENT, FUSION_CORE_SUMMON, CREATE_SKILL,
        REMOVE_SKILL, DEATH, GET_NEAR, DRIFT,
    }

    public EffectDef Def { get; private set; } = null!;
    public KSSkill skill { get; private set; } = null!;
    protected BattleSim Sim => skill.Sim;

    internal static KSEffect CreateEffect(KSSkill skill, EffectDef def)
    {
        KSEffect? effect = def.EffectType switch
        {
            EFFECT_TYPE.DAMAGE => new KSDamageEffect(),
            EFFECT_TYPE.BUFF => new KSBuffEffect(),
            EFFECT_TYPE.BATTLE_RESOURCE => new KSBattleResourceEffect(),
            EFFECT_TYPE.CARD_RESOURCE => new KSCardResourceEffect(),
            EFFECT_TYPE.RACE_SKILL_CD => new KSRaceSkillCDEffect(),
            EFFECT_TYPE.FORCE_BACK => new KSPushBackEffect(),
            EFFECT_TYPE.SUMMON => new KSSummonEffect(),
            EFFECT_TYPE.RIDICULE => new KSRidiculeEffect(),
            EFFECT_TYPE.TELEPORT => new KSTeleportEffect(),
            EFFECT_TYPE.RAID => new KSRaidEffect(),
            EFFECT_TYPE.AMBUSH => new KSAmbushEffect(),
            EFFECT_TYPE.RECYCLE => new KSRecycleEffect(),
            EFFECT_TYPE.RECYCLE_BUFF => new KSRecycleBuffEffect(),
            EFFECT_TYPE.TRIGGER_SKILL => new KSTriggerSkillEffect(),
            EFFECT_TYPE.RIDE => new KSRideEffect(),
            EFFECT_TYPE.LINK_AI => new KSLinkAIEffect(),
            EFFECT_TYPE.CANCEL_LINK => new KSCancelLinkEffect(),
            EFFECT_TYPE.FUSION_ELEMENT => new(),
            EFFECT_TYPE.FUSION_CORE_SUMMON => new KSFusionCoreSummonEffect(),
            EFFECT_TYPE.CREATE_SKILL => new KSCreateSkillEffect(),
            EFFECT_TYPE.REMOVE_SKILL => new KSRemoveSkillEffect(),
            EFFECT_TYPE.DEATH => new KSDeathEffect(),
            EFFECT_TYPE.GET_NEAR => new KSGetNearEffect(),
            EFFECT_TYPE.DRIFT => new KSDriftEffect(),
            _ => null,
        };
        if (effect is null)
        {
            skill.Sim.LogError($"KSEffect EffectData[{def}] EffectType[{(int)def.EffectType}] Miss...");
            effect = new();
        }
        effect.Initial(def, skill);
        return effect;
    }

    /// <summary>Reads the parameters.</summary>
    internal virtual void Initial(EffectDef def, KSSkill skill) => (Def, this.skill) = (def, skill);

    /// <summary>Acts on the targets of the skill's scope.</summary>
    internal virtual void DoEffect()
    {
        using var targets = Sim.Pools.Units.Copy(skill.scope.TargetList);
        for (var i = 0; i < targets.Count; i++)
            DoAplyEffect(targets[i]);
    }

    /// <summary>Acts on one unit. Effects that do not depend on the unit do the same as without one.</summary>
    internal virtual void DoEffect(KSQuorvexAI? target)
    {
        if (target is not null) DoAplyEffect(target);
    }

    /// <summary>The effect is on its way to a unit.</summary>
    internal virtual void DoPredict(KSQuorvexAI target) { }

    /// <summary>What happens to each unit.</summary>
    private protected virtual void DoAplyEffect(KSQuorvexAI target) { }
}
