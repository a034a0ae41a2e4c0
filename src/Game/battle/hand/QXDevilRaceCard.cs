namespace Quorvex.Game;

/// <summary>Sends the own boss somewhere: a mark on the field shows where.</summary>
public sealed class QXDevilRaceCard : QXRaceCard
{
    protected override void ShowDeployHint(Vector3 pos)
    {
        base.ShowDeployHint(pos);
        KSBattleEffect.Instance?.EnableBossRushEffect(pos);
    }

    protected override void HideDeployHint()
    {
        base.HideDeployHint();
        KSBattleEffect.Instance?.DisableBossRushEffect();
    }
}
