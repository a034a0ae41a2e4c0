namespace Quorvex.Battle.Lab;

/// <summary>What many people come upon first: it saves crystals, then sends all its troops at once, left and right in turn.</summary>
internal sealed class ScriptPlayer(PlayerControl control)
{
    private const int Saved = 9, Back = 14, Lane = 5;

    private int lane = Lane;
    private bool attacks;

    public void Work()
    {
        if (!attacks && control.Crystals < Saved) return;
        if (!attacks) lane = -lane;
        attacks = true;
        for (var slot = 0; slot < QXBattleCardSystem.MAX_MAIN_CARD; slot++)
        {
            if (control.Shown(slot)?.Def.Type != KSGlobalEnum.CARD_TYPE.ARMY || !control.CanDeploy(slot)) continue;
            control.Deploy(slot, control.Snap(slot, lane, control.Seat.Side == 0 ? -Back : Back));
            return;
        }
        attacks = false;
    }
}
