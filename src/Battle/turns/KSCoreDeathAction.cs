namespace Quorvex.Battle;

/// <summary>Tells the server that a core fell. The battle takes no notice.</summary>
public static class KSCoreDeathAction
{
    public static KSLSAction Create(KSQuorvexAI core) =>
        new() { ActionType = KSLSAction.CoreDeath, PlayerID = core.PlayerID, Caster = core.SID };
}
