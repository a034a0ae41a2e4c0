using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Tells the viewer what happens: crowns, crystals and ambushes.</summary>
public sealed class BattleNews(QXBattleHUD hud, BattleSim sim, QXBattleScoreBoard[] boards) : IBattleView
{
    public void Rebuild(BattleSim s) => (hud.HomeGoal, hud.RoadGoal) = (s.Data.MainGoal, s.Data.RivalGoal);

    public void Goal(int scorer, KSQuorvexAI core)
    {
        var isOwn = scorer == sim.Data.MainSide;
        var (side, count) = isOwn ? (0, sim.Data.MainGoal) : (1, sim.Data.RivalGoal);
        if (QXBattle.Instance?.Camera.ToScreen(core.Position.ToVector3(), out var point) == true)
            hud.PerformGoal(point, side, count, () => ShowBoard(side, count));
    }

    /// <summary>Both lie in the same place.</summary>
    private void ShowBoard(int side, int count)
    {
        for (var i = 0; i < boards.Length; i++)
            if (i == side) boards[i].Show(count);
            else boards[i].Node.Active = false;
    }

    public void CrystalsFull(int seat)
    {
        if (seat == sim.Data.MainID.Index && sim.Data is { IsWatch: false, IsReplay: false })
            hud.Message.ShowMessage(QXBattleMessage.Animations.CrystalFull, QXLocalization.Get(KSGlobalString.BATTLE_RESOURCE_IS_FULL), QXLocalization.Get(KSGlobalString.BATTLE_RESOURCE_IS_FULL));
    }

    public void CrystalsGiven(int seat, FVector3 at, int n)
    {
        if (!ScreenPoint.TryFind(at.ToVector3(), hud.m_PointRoot, out var point))
            return;
        var popup = hud.m_PopResource.Instantiate(hud.m_PointRoot);
        ((UiNode)popup.Node).Position = new(point, 0);
        popup.Show(n);
    }

    public void Ambush(int seat)
    {
        var player = new QXBattlePlayerID(seat);
        var isFoe = player.Side != sim.Data.MainSide;
        var text = sim.Data.IsWatch || sim.Data.IsReplay ? KSGlobalString.BATTLE_PLAYER_AMBUSH
            : isFoe ? KSGlobalString.BATTLE_OPPONENT_AMBUSH
            : player == sim.Data.MainID ? KSGlobalString.BATTLE_OUT_AMBUSH : KSGlobalString.BATTLE_PLAYER_AMBUSH;
        hud.Message.ShowMessage(isFoe ? QXBattleMessage.Animations.AmbushTop : QXBattleMessage.Animations.AmbushBottom, QXLocalization.Get(text, NameOf(player)));
    }

    /// <summary>
    /// A player lost the connection (state 0), or is back. Spectators have neither opponent nor partner: they read his name, above
    /// their buttons.
    /// </summary>
    public void ShowPlayerConnectionStateChanged(QXBattlePlayerID playerID, byte state)
    {
        var (kind, left) = sim.Data.IsWatch ? (QXBattleMessage.Animations.Warning, KSGlobalString.MATCH_PLAYER_LEAVE)
            : (QXBattleMessage.Animations.SelectCard, playerID.Side == sim.Data.MainSide ? KSGlobalString.MATCH_FRIEND_LEAVE : KSGlobalString.MATCH_OPPONENT_LEAVE);
        hud.Message.ShowMessageImmediate(kind, QXLocalization.Get(left + (state == 0 ? 0 : 1), NameOf(playerID)));
    }

    private string NameOf(QXBattlePlayerID player) => QXLocalization.FixDynamic(sim.Data.Players[player.Index].Name);
}
