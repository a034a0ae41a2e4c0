namespace Quorvex.Battle;

/// <summary>Where a deploy rule lets the computer player's side put cards.</summary>
internal readonly struct DeployArea : IArea
{
    private readonly QXNPCAI ai;
    private readonly KSGlobalEnum.CARD_DEPLOY_RULE rule;
    private readonly Ball? guarded;

    public DeployArea(QXNPCAI ai, KSGlobalEnum.CARD_DEPLOY_RULE rule)
    {
        (this.ai, this.rule) = (ai, rule);
        if (rule != KSGlobalEnum.CARD_DEPLOY_RULE.DEVIL_ARMY) return;
        var cores = ai.Sim.Units.AIUnitTypeMap(ai.ownerSide, KSGlobalEnum.UNIT_TYPE.CORE);
        if (cores.Count > 0) guarded = new Ball(cores[0].Position, new((float)ai.Sim.Content.Config.DevilGuardsDeployRadius));
    }

    public bool Holds(KSQuorvexAI unit) => rule switch
    {
        KSGlobalEnum.CARD_DEPLOY_RULE.FULL_FEILD => true,
        KSGlobalEnum.CARD_DEPLOY_RULE.NORMAL => ai.Control.Zone.CheckPointInDefenceArea(
            ai.Sim.Data.Goals[ai.ownerSide], unit.Position.x.ToFloat(), unit.Position.z.ToFloat()),
        _ => guarded?.Holds(unit) ?? false,
    };
}
