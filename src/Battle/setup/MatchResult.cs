namespace Quorvex.Battle;

/// <summary>The figures of a finished match; the client stores them.</summary>
/// <param name="TrophyDiff">The trophies won or lost, as the server says.</param>
/// <param name="BrilliantScore">How convincing the win was; 0 for anything but a normal match won.</param>
public sealed record MatchResult(int MatchID, int TrophyDiff, double BrilliantScore)
{
    /// <param name="hasError">The server found something wrong with the match.</param>
    public static MatchResult Of(BattleSim sim, int trophyDiff, bool hasError) =>
        new(sim.Data.MatchID, trophyDiff, hasError ? 0 : ScoreOf(sim));

    public static bool HasLegendCardAppear(QXBattleData.Player player)
    {
        foreach (var card in player.DeckCards)
            if (card.Def.Rarity == (int)KSGlobalEnum.CARD_RARITY.LENGENDARY)
                return true;
        return false;
    }

    private static double ScoreOf(BattleSim sim)
    {
        var (data, config) = (sim.Data, sim.Content.Config);
        const QXBattleData.Attribute NotPlayedThrough = QXBattleData.Attribute.ConnectionResume | QXBattleData.Attribute.Watch;
        if (data.PlayMode != QXBattleData.Mode.Multiple || (data.PlayAttribute & NotPlayedThrough) != 0) return 0;
        if (data.MatchType != MatchType.NormalGame || data.MainGoal <= data.RivalGoal) return 0;

        // A close win counts for more than a clear one.
        var lead = (float)(data.MainGoal - data.RivalGoal - 0.9f);
        var score = config.BrilliantTimeCoeff * sim.AccTime.ToFloat() + config.BrilliantScoreDiffCoeff * (float)(5 - (float)(lead * lead));
        // The quotient is a whole number: only a core without any health left counts.
        if (WeakestCore(sim, data.MainID.Side) is { HP: var hp })
            score += config.BrilliantHpDiffCoeff * ((hp.m_Maxmal - hp.m_Current) / hp.m_Maxmal);
        for (var seat = 0; seat < data.PlayerCount; seat++)
            if (HasLegendCardAppear(data.Players[seat]))
                return score + config.BrilliantLegendCardCoeff;
        return score;
    }

    private static KSQuorvexAI? WeakestCore(BattleSim sim, int side)
    {
        KSQuorvexAI? weakest = null;
        foreach (var unit in sim.Units.AliveAIs)
            if (unit.Side == side && unit.UnitType == KSGlobalEnum.UNIT_TYPE.CORE
                && (weakest is null || unit.HP.m_Current < weakest.HP.m_Current))
                weakest = unit;
        return weakest;
    }
}
