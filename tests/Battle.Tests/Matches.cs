using Quorvex.Battle.Lab;

namespace Battle.Tests;

/// <summary>Whole matches on the tests' content, between players who do anything that is allowed.</summary>
internal static class Matches
{
    public static GameRecord SetUp(int seed, int players = 2, params KSGlobalEnum.RACE_TYPE[] races)
    {
        var random = new KSRandom(seed);
        var pack = new QXNetPlayerDataPack();
        for (var seat = 0; seat < players; seat++)
        {
            var cards = Enumerable.Range(101, 9).ToList();
            cards.RemoveAt(random.Next(cards.Count));
            pack.Players.Add(new()
            {
                Name = $"Player {seat}",
                Level = 1 + random.Next(10),
                Race = races.Length > 0 ? races[seat % races.Length] : (KSGlobalEnum.RACE_TYPE)random.Next(3),
                Deck = [.. cards.Select(id => new QXNetCardData(id, 1 + random.Next(10), true))],
            });
        }
        return new() { PlayerCount = players, MatchID = seed, RandomSeed = seed, Players = pack };
    }

    public static Duel Random(int seed, int players = 2, IBattleLog? log = null, params KSGlobalEnum.RACE_TYPE[] races) =>
        new(TestContent.Match, SetUp(seed, players, races), (controls, seat) => AnythingLegal(new(0, 0), seed * 4 + seat)(controls, seat), log ?? new Strict());

    /// <summary>For the commands of the laboratory.</summary>
    public static SeatPlayer AnythingLegal(NpcSettings settings, int seed) => (controls, seat) => new RandomPlayer(controls[seat], seed).Work;

    private sealed class Strict : IBattleLog
    {
        public void Write(string line) => Assert.Fail(line);
    }

    private sealed class RandomPlayer(PlayerControl control, int seed)
    {
        private readonly KSRandom random = new(seed);

        public void Work()
        {
            if (random.Next(16) != 0) return;
            var slot = random.Next(QXBattleCardSystem.INVALID_CARD_INDEX);
            var cell = control.Snap(slot, random.Next(19) - 9, random.Next(31) - 15);
            switch (random.Next(8))
            {
                case 0: control.Select(slot); break;
                case 1: control.Turn(slot); break;
                case 2: control.DropOnRace(slot); break;
                case 3: control.Hint(slot, random.Next(2) == 0 ? null : cell); break;
                case 4: control.Emote(random.Next(700)); break;
                default: if (control.CanDeploy(slot)) control.Deploy(slot, cell); break;
            }
        }
    }
}
