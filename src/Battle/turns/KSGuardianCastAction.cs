namespace Quorvex.Battle;

/// <summary>The server has the guardian cast its spell, against the player whom the action names.</summary>
public static class KSGuardianCastAction
{
    public const int GUARDIAN_CAST_ID = 100440100;

    internal static void Do(BattleSim sim, KSLSAction action)
    {
        var (content, caster) = (sim.Content, action.PlayerID.Opponent);
        if (content.Card(GUARDIAN_CAST_ID) is not { } card || content.Skill(card.CallID) is not { } skill)
        {
            sim.LogError($"[KSGuardianCastAction] no card {GUARDIAN_CAST_ID}, or no skill for it");
            return;
        }
        new KSCardSkill(sim, skill, caster).Cast(caster, content.Stage.MagicStarts[caster.Side], default);
        foreach (var id in card.SpecialSkillIDs)
            if (content.Skill(id) is { } special)
                new KSCardSkill(sim, special, caster).CheckConditionThenCast();
    }
}
