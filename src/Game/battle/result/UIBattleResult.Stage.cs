using Quorvex.Battle;

namespace Quorvex.Game;

// Below the plates the own troops stand on a stage, and take it as the match went. After a match of others the winner's cheer.
public sealed partial class UIBattleResult
{
    private const int Left = 0, Right = 1, Middle = 2, Places = 3;

    /// <summary>For a victory, a defeat and a draw.</summary>
    [Slot] private Node[] m_Stages = [];

    /// <summary>Three for each stage: left, right, middle.</summary>
    [Slot] private StageFigure[] m_Troupe = [];

    private Node? stage;

    private static int Outcome => QXBattleData.Instance switch
    {
        var data when data.MainGoal == data.RivalGoal => 2,
        var data when data.MainGoal > data.RivalGoal || data.IsOfOthers => 0,
        _ => 1,
    };

    /// <summary>Nobody after a draw.</summary>
    private static QXBattleData.Player[] Winners
    {
        get
        {
            var data = QXBattleData.Instance;
            if (data.MainGoal == data.RivalGoal) return [];
            var side = data.MainGoal > data.RivalGoal ? data.MainSide : data.OppSide;
            return [.. data.Players.Take(data.PlayerCount).Where(player => player.PlayerID.Side == side)];
        }
    }

    /// <summary>Has the troops painted, one picture in each frame that has time for it, while the last core still falls.</summary>
    public IEnumerator Rehearse()
    {
        var troupe = m_Troupe.AsMemory(Outcome * Places, Places);
        Cast(troupe.Span);
        while (!World.IsFluent || troupe.Span[Middle].PaintNext() || troupe.Span[Left].PaintNext() || troupe.Span[Right].PaintNext())
            yield return null;
    }

    private void EnterStage()
    {
        if (stage != m_Stages[Outcome]) Cast(m_Troupe.AsSpan(Outcome * Places, Places));
        stage!.Active = true;
    }

    /// <summary>Whoever was played most stands in the middle, unless he flies: seen from the front, wings are but a line. Two stand side by side.</summary>
    private void Cast(ReadOnlySpan<StageFigure> troupe)
    {
        stage = m_Stages[Outcome];
        var player = QXBattleData.Instance is { IsOfOthers: true } && Winners is [var winner, ..] ? winner : QXBattleData.Instance.LocalPlayer;
        var team = player.PlayerID.Side == QXBattleData.Instance.MainSide ? Team.Blue : Team.Red;
        string[] troops = [.. player.DeckCards
            .Where(static card => card.Def.Type == KSGlobalEnum.CARD_TYPE.ARMY)
            .OrderByDescending(static card => card.DeployCount + (card.SPCard?.DeployCount ?? 0))
            .Select(static card => QXAssets.GetCard(card.CardID).figure).Where(static figure => figure.Length > 0).Take(Places)
            .OrderBy(static figure => World.Figures[figure].Hover >= 1)];
        ReadOnlySpan<int> places = troops.Length == 2 ? [Left, Right] : [Middle, Left, Right];
        for (var i = 0; i < places.Length; i++)
        {
            var isThere = i < troops.Length;
            troupe[places[i]].Node.Parent!.Active = isThere;
            if (isThere) troupe[places[i]].Cast(troops[i], team);
        }
        if (troops.Length == 2) troupe[Middle].Node.Parent!.Active = false;
    }
}
