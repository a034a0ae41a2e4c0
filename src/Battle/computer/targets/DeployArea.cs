namespace Quorvex.Battle;

/// <summary>Where a deploy rule lets the computer player's side put cards.</summary>
internal readonly struct DeployArea : IArea
{
    private readonly QXNPCAI _ai;
    private readonly KSGlobalEnum.CARD_DEPLOY_RULE _rule;
    private readonly Ball? _guarded;

    public DeployArea(QXNPCAI ai, KSGlobalEnum.CARD_DEPLOY_RULE rule)
    {
        (_ai, _rule) = (ai, rule);
        if (rule != KSGlobalEnum.CARD_DEPLOY_RULE.DEVIL_ARMY) return;
        var cores = ai.Sim.Units.AIUnitTypeMap(ai.ownerSide, KSGlobalEnum.UNIT_TYPE.CORE);
        if (cores.Count > 0) _guarded = new Ball(cores[0].Position, new((float)ai.Sim.Content.Config.DevilGuardsDeployRadius));
    }

    public bool Holds(KSQuorvexAI unit) => _rule switch
    {
        KSGlobalEnum.CARD_DEPLOY_RULE.FULL_FEILD => true,
        KSGlobalEnum.CARD_DEPLOY_RULE.NORMAL => _ai.Control.Zone.CheckPointInDefenceArea(
            _ai.Sim.Data.Goals[_ai.ownerSide], unit.Position.x.ToFloat(), unit.Position.z.ToFloat()),
        _ => _guarded?.Holds(unit) ?? false,
    };
}
