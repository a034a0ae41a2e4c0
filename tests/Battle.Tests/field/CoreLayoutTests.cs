namespace Battle.Tests;

using static KSGlobalEnum.RACE_TYPE;

public sealed class CoreLayoutTests
{
    // Three cores for humans and fusions, one boss for a devil; two cells for a pair of devils.
    private static readonly BattleContent Content = TestContent.Build("""
        {
          "Card": { "50": { "CallID": 4, "MaxLV": 10 } },
          "Race": {
            "1": { "Type": 1, "SingleLocationID": 1, "HLocationID": 1, "DLocationID": 3, "FLocationID": 3 },
            "2": { "Type": 2, "SingleLocationID": 2, "HLocationID": 2, "DLocationID": 2, "FLocationID": 2 },
            "3": { "Type": 3, "SingleLocationID": 1, "HLocationID": 1, "DLocationID": 3, "FLocationID": 1 }
          },
          "RaceBattleLocation": {
            "1": { "Core1ID": 50, "Core1X": 9, "Core1Y": 2, "Core2ID": 50, "Core2X": 3, "Core2Y": 6, "Core3ID": 50, "Core3X": 14, "Core3Y": 6 },
            "2": { "Core1ID": 50, "Core1X": 5, "Core1Y": 3, "Core2ID": 50, "Core2X": 12, "Core2Y": 3 },
            "3": { "Core2ID": 50, "Core2X": 16, "Core2Y": 10 }
          }
        }
        """);

    [Theory]
    [InlineData("HUMAN DEVIL", "0@9,2 0@3,6 0@14,6 1@12,26")]
    [InlineData("FUSION HUMAN", "0@9,2 0@3,6 0@14,6 1@9,27 1@14,23 1@3,23")]
    [InlineData("HUMAN DEVIL HUMAN DEVIL", "0@9,2 0@3,6 0@14,6 1@12,26 3@5,26")]
    [InlineData("HUMAN DEVIL FUSION HUMAN", "0@16,10 1@12,26 2@9,2 2@3,6 2@14,6 3@1,19")]
    public void Cores_stand_on_the_layout_of_race_and_ally(string races, string cores)
    {
        var battle = Prepare(races, QXBattleData.Mode.Training);
        battle.Sim.PlaceCores();
        battle.Run(1);
        Assert.Equal(cores, string.Join(' ', Cores(battle)));
    }

    [Fact]
    public void Matches_shuffle_the_cells_by_the_seed()
    {
        var orders = new HashSet<string>();
        for (var seed = 0; seed < 20; seed++)
        {
            var (battle, again) = (Prepare("HUMAN DEVIL", QXBattleData.Mode.Multiple, seed), Prepare("HUMAN DEVIL", QXBattleData.Mode.Multiple, seed));
            battle.Sim.PlaceCores();
            again.Sim.PlaceCores();
            battle.Run(1);
            again.Run(1);
            Assert.Equal(battle.Sim.Hash(), again.Sim.Hash());
            Assert.Equal(["0@14,6", "0@3,6", "0@9,2"], Cores(battle).Where(core => core[0] == '0').Order());
            orders.Add(string.Join(' ', Cores(battle)));
        }
        Assert.True(orders.Count > 4);
    }

    private static IEnumerable<string> Cores(TestBattle battle)
    {
        foreach (var core in battle.Sim.Units.AliveAIs)
        {
            var cell = battle.Sim.Grid.FPointToGrid(core.Position);
            yield return $"{core.PlayerID.Index}@{cell.x},{cell.y}";
        }
    }

    private static TestBattle Prepare(string races, QXBattleData.Mode mode, int seed = 1)
    {
        var kinds = races.Split(' ').Select(Enum.Parse<KSGlobalEnum.RACE_TYPE>).ToArray();
        var battle = new TestBattle(Content, kinds.Length, seed);
        battle.Sim.Data.PlayMode = mode;
        for (var seat = 0; seat < kinds.Length; seat++)
        {
            var player = battle.Sim.Data.Players[seat];
            var card = new QXBattleData.Card(Content.Card(50)!, 1);
            player.Entry.Race = kinds[seat];
            player.Entry.Level = 1;
            player.RaceData = Content.Races.Single(race => race.Race == player.Race);
            player.CoreCard = player.Race == DEVIL ? [card, null, null] : [card, card, card];
        }
        return battle;
    }
}
