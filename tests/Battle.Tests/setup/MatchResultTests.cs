/*
 * Checks when MatchResult.Of grants a brilliant score. Each row puts goals, match type, attribute
 * and deck straight into the battle data, runs 32 frames and asks the same battle for its result
 * twice, without and with an error. A draw, a league game, a resumed connection and an error must
 * all give 0.
 */
using MatchType = Quorvex.MatchType;

namespace Battle.Tests;

public sealed class MatchResultTests
{
    private static readonly BattleContent Content = TestContent.Build("""
        { "GameConfig": { "1": {
            "BrilliantTimeCoeff": 2, "BrilliantScoreDiffCoeff": 10, "BrilliantHpDiffCoeff": 1000, "BrilliantLegendCardCoeff": 100 } },
          "Card": { "201": { "Rarity": 4 } } }
        """);

    [Theory]
    [InlineData(1, 0, MatchType.NormalGame, QXBattleData.Attribute.None, false, 51.9)]
    [InlineData(3, 1, MatchType.NormalGame, QXBattleData.Attribute.None, false, 39.9)]
    [InlineData(3, 0, MatchType.NormalGame, QXBattleData.Attribute.None, true, 107.9)]
    [InlineData(1, 1, MatchType.NormalGame, QXBattleData.Attribute.None, true, 0)]
    [InlineData(1, 0, MatchType.LeagueGame, QXBattleData.Attribute.None, false, 0)]
    [InlineData(1, 0, MatchType.NormalGame, QXBattleData.Attribute.ConnectionResume, false, 0)]
    public void Only_a_normal_win_is_brilliant(
        int goals, int rival, MatchType type, QXBattleData.Attribute attribute, bool legend, double expected)
    {
        var battle = new TestBattle(Content);
        // The row's first number goes into Goals[1] and MainID is 1, so 1-0 and 3-1 are wins and
        // 1-1 is a draw.
        var data = battle.Sim.Data;
        (data.PlayMode, data.MatchType, data.PlayAttribute, data.MainID) = (QXBattleData.Mode.Multiple, type, attribute, new(1));
        (data.Goals[1], data.Goals[0]) = (goals, rival);
        // The 1-1 row carries this card too and still scores 0: the card adds to a win but earns
        // nothing alone.
        if (legend) data.Players[0].DeckCards = [new(Content.Card(201)!, 1)];
        // A core that is merely hurt adds nothing.
        battle.Spawn(5, 1, new(9, 27)).UnderAttack(null, 1999, forced: true);
        battle.Run(32);
        Assert.Equal(expected, MatchResult.Of(battle.Sim, 30, hasError: false).BrilliantScore, 4);
        Assert.Equal(0, MatchResult.Of(battle.Sim, 30, hasError: true).BrilliantScore);
    }
}
