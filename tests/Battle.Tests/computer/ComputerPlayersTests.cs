namespace Battle.Tests;

public sealed class ComputerPlayersTests
{
    private static readonly BattleContent Content = TestContent.BuildMatch(null, """
        {
          "TrainingAI": {
            "1": { "PlayerLevel": 1, "Race": 1, "Name": "7", "MaxAILevel": 1, "Card1": 101 },
            "2": { "PlayerLevel": 5, "Race": 1, "Name": "8", "AIPlayerLevel": 6, "MinAILevel": 2, "MaxAILevel": 20, "Card1": 104, "Card2": 999, "Card3": 103, "Card3Level": 4 },
            "3": { "PlayerLevel": 9, "Race": 1, "Name": "9", "Card1": 101 },
            "4": { "PlayerLevel": 7, "Race": 2, "Name": "9", "MinAILevel": 3, "MaxAILevel": 30, "Card1": 101 }
          }
        }
        """);

    [Fact]
    public void The_offline_opponent_suits_race_and_level()
    {
        var data = new QXBattleData();
        data.ResetSingle(Content, 3, new() { Level = 7 }, KSGlobalEnum.RACE_TYPE.DEVIL);
        var settings = ComputerPlayers.RebuildNPCPlayer(Content, data, id => $"text {id}", new(1));

        var opponent = data.Players[1];
        Assert.Equal((new NpcSettings(2, 20), "text 8", 6), (settings, opponent.Name, opponent.Level));
        Assert.Equal([(104, 1), (103, 4)], opponent.DeckCards.Select(card => (card.CardID, card.Level)));

        data.ResetSingle(Content, 3, new() { Level = 7 }, KSGlobalEnum.RACE_TYPE.HUMAN);
        Assert.Equal(NpcSettings.Default, ComputerPlayers.RebuildNPCPlayer(Content, data, id => $"text {id}", new(1)));
        Assert.Equal("AI", data.Players[1].Name);
    }

    [Theory]
    [InlineData(true, "1 against 0: 2-20, 2 against 3: 0-1, 3 against 2: 3-30")]
    [InlineData(false, "1 against 0: 2-20")]
    public void In_the_tutorial_everybody_but_the_human_is_played(bool is2v2, string players)
    {
        var data = new QXBattleData();
        data.BuildTraining(Content, new(0, 2, 1, is2v2 ? 4 : 0, 1), new() { Level = 1 }, id => $"text {id}");
        var sim = new BattleSim(Content, data, BattleLog.None);
        PlayerControl[] controls = [.. Enumerable.Range(0, data.PlayerCount).Select(seat => new PlayerControl(sim, new(seat), seat == 0))];

        var computers = ComputerPlayers.SettingNPCAI(controls, new(40, 100), seed: 1);
        Assert.Equal(players, string.Join(", ", computers.Select(computer =>
            $"{computer.PlayerID.Index} against {computer.OpponentID.Index}: {computer.Settings.MinAILevel}-{computer.Settings.MaxAILevel}")));
    }

    [Theory]
    [InlineData(100, 0, 40, 100, 1)]
    [InlineData(99, 199, 0, 10, 1.5)]
    [InlineData(99, 200, 11, 30, 1.5)]
    public void A_protected_match_is_as_hard_as_its_human_is_good(int suspect, int trophy, int low, int high, double pause)
    {
        var config = new AutoGen.GameConfig { GuardianMatchMinSuspect = 100, ProtectMatchMinTrophy = 200, NewbieAILevel = "0,10", ProtectMatchAILevel = "11,30" };
        var arena = new AutoGen.ArenaConfig { AILevel = "5,60", AIPause = 1.5 };
        Assert.Equal(new(low, high) { StrategyCheckingInterval = new(pause) }, NpcSettings.OfProtectedMatch(config, arena, suspect, trophy));
    }
}
