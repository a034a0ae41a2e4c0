namespace Quorvex.Battle;

/// <summary>Summons a unit on both tower cells of a fusion player.</summary>
public sealed class KSFusionCoreSummonEffect : KSEffect
{
    internal override void DoEffect()
    {
        if (skill.OwnAI is not { } caster) return;
        var seat = skill.PlayerID.Index;
        Summon(Sim.Scene.FusionLeftTowerPos[seat]);
        Summon(Sim.Scene.FusionRightTowerPos[seat]);

        void Summon(Byte2 cell) =>
            Sim.Scene.UnitSummon(skill.PlayerID, Def.EffectCond1.Int, caster.Level, caster.MaxLevel, cell, 1, FInt32.Zero);
    }

    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
