using Quorvex.Battle.Lab;

namespace Battle.Tests;

/// <summary>The game's own cards, whatever their figures are today.</summary>
public sealed class GameCardTests
{
    private static readonly BattleContent Game = BattleContent.Load(ContentFolder.Path, BattleLog.None);
    private const int Smoke = 300000130, Frozen = 300000330, Overture = 103300100;
    private static readonly int Keep = Game.Card(101000100)!.CallID, King = Game.Card(102000100)!.CallID;

    public static TheoryData<int> Troops => [.. Game.Cards.Values.Where(card => Game.Unit(card.CallID) is not null).Select(card => card.ID)];
    public static TheoryData<int> Gifts => [.. Game.Cards.Values.Where(card => card.SpecialSkillIDs.Any(id => id != 0)).Select(card => card.ID)];

    /// <summary>It fights and falls far from the middle of the field, where whatever has no place would be seen.</summary>
    [Theory]
    [MemberData(nameof(Troops))]
    public void Is_seen_to_act_where_somebody_stands(int card)
    {
        var battle = new TestBattle(Game);
        var cues = new Places();
        battle.Sim.View = cues;
        var unit = battle.Spawn(Game.Card(card)!.CallID, 0, new(3, 4));
        foreach (byte column in (byte[])[2, 3, 4])
            battle.Spawn(Game.Card(100210100)!.CallID, 1, new(column, 7));
        battle.Run(32 * 6);
        unit.UnderAttack(null, int.MaxValue, forced: true);
        battle.Run(32);
        Assert.All(cues.Seen, cue => Assert.True(cue.Distance < 3, $"skill {cue.Skill} is seen {cue.Distance} away"));
    }

    [Theory]
    [MemberData(nameof(Gifts))]
    public void Brings_a_gift_for_nobody_else(int id)
    {
        var battle = new TestBattle(Game);
        var card = new QXBattleData.Card(Game.Card(id)!, 1);
        var bystander = battle.Spawn(card.Def.CallID, 0, new(3, 4));
        var before = bystander.Buffs.buffList.Count;
        battle.Sim.Scene.CardDeploy(card, new(3, 5), new(0));
        Assert.All(battle.Sim.Units.OnField, unit => Assert.Equal(unit == bystander ? before : before + 1, unit.Buffs.buffList.Count));
    }

    /// <summary>A building at the edge of the field sends out whom it calls, and they get away from it.</summary>
    [Theory]
    [InlineData(101120100)]
    [InlineData(102120100)]
    public void Calls_helpers_who_find_their_way(int house)
    {
        foreach (var seat in (int[])[0, 1])
            foreach (var column in (byte[])[0, 1, 16, 17])
            {
                var battle = new TestBattle(Game);
                var caller = battle.Spawn(Game.Card(house)!.CallID, seat, new(column, (byte)(seat == 0 ? 5 : 24)));
                battle.Spawn(Keep, seat ^ 1, new(9, (byte)(seat == 0 ? 26 : 3)));
                battle.Run(32 * 5);
                var helper = battle.Sim.Units.AliveAIs[2];
                Assert.True(FVector3.DistanceXZ(helper.Position, caller.Position) > 2, $"side {seat}, column {column}: it stays at {helper.Position}");
            }
    }

    /// <summary>Somebody hides in smoke, alone or beside a friend who does not; neither can fight or walk away.</summary>
    [Theory]
    [InlineData("Ashen King", 102000100)]
    [InlineData("Hex Mother", 102240100)]
    [InlineData("Storm Weaver", 103240100)]
    [InlineData("Royal Lancer", 101240100)]
    public void Leaves_those_alone_whom_nobody_sees(string who, int card)
    {
        foreach (var isAlone in (bool[])[true, false])
        {
            var battle = new TestBattle(Game);
            battle.Spawn(Keep, 1, new(4, 26));
            var seeker = battle.Spawn(Game.Card(card)!.CallID, 0, new(4, 5));
            var hidden = battle.Spawn(Game.Card(100220100)!.CallID, 1, new(4, 10));
            var friend = isAlone ? null : battle.Spawn(Game.Card(100220100)!.CallID, 1, new(6, 10));
            hidden.Buffs.BindBUFF(Smoke, null, 1, FInt32.One);
            for (var frame = 0; frame < 110; frame++)
            {
                hidden.Buffs.BindBUFF(Frozen, null, 1, FInt32.One);
                friend?.Buffs.BindBUFF(Frozen, null, 1, FInt32.One);
                battle.Run(1);
                Assert.False(hidden.IsIn<KSPushBackLogic>(), $"{who} moves it");
                Assert.False(isAlone && seeker.IsIn<KSPushBackLogic>(), $"{who} dashes at it");
            }
            Assert.Equal((who, hidden.HP.m_Maxmal), (who, hidden.HP.m_Current));
        }
    }

    [Fact]
    public void A_colossus_carries_one_lumen_and_the_next_when_that_has_fallen()
    {
        var battle = new TestBattle(Game);
        var colossus = battle.Spawn(Game.Card(103230100)!.CallID, 0, new(4, 5));
        var first = battle.Spawn(Game.Card(103220100)!.CallID, 0, new(5, 5));
        PlayOverture();
        Assert.True(first.Companions.isPassenger);

        var second = battle.Spawn(Game.Card(103220100)!.CallID, 0, new(5, 5));
        PlayOverture();
        Assert.False(second.Companions.isPassenger);
        first.UnderAttack(null, int.MaxValue, forced: true);
        PlayOverture();
        Assert.True(second.Companions.isPassenger);

        void PlayOverture()
        {
            battle.Run(32);
            Cast(battle, Overture, 0, colossus.Position);
            battle.Run(32);
        }
    }

    [Fact]
    public void Moving_house_takes_a_rider_for_part_of_what_carries_him()
    {
        var battle = new TestBattle(Game);
        var colossus = battle.Spawn(Game.Card(103230100)!.CallID, 0, new(4, 5));
        var lumen = battle.Spawn(Game.Card(103220100)!.CallID, 0, new(5, 5));
        var weakest = battle.Spawn(Game.Card(100210400)!.CallID, 0, new(14, 5));
        Play(Overture, colossus.Position);
        Assert.True(lumen.Companions.isPassenger);

        var house = new FVector3(0, 0, 10);
        Play(103430100, house);
        Assert.All([colossus, weakest, lumen], unit => Assert.True(FVector3.DistanceXZ(unit.Position, house) < 2));

        // Back on his own feet he is the sturdier of the two.
        colossus.UnderAttack(null, int.MaxValue, forced: true);
        house = new(0, 0, -10);
        battle.Spawn(Game.Card(100230100)!.CallID, 0, new(4, 5));
        Play(103430100, house);
        Assert.True(FVector3.DistanceXZ(lumen.Position, house) < 2);

        void Play(int card, FVector3 at)
        {
            battle.Run(32);
            Cast(battle, card, 0, at);
            battle.Run(1);
        }
    }

    /// <summary>A bombard has all the time in the world on a bridge, as no core reaches so far.</summary>
    [Fact]
    public void Nobody_is_held_up_by_a_bombard_on_the_bridge()
    {
        foreach (var seat in (int[])[0, 1])
            foreach (var card in (int[])[101210100, 100210400])
            {
                var battle = new TestBattle(Game);
                battle.Spawn(Keep, seat ^ 1, Seen(seat, 3, 23), 10);
                var start = Seen(seat, 7, 9);
                var bombard = battle.Spawn(Game.Card(101230100)!.CallID, seat, start);
                battle.Run(32 * 10);
                Assert.True(FInt32.Abs(bombard.Position.z) < FInt32.One, $"it stands at {bombard.Position}");

                var next = battle.Spawn(Game.Card(card)!.CallID, seat, start);
                battle.Run(32 * 9);
                var crossed = seat == 0 ? next.Position.z : -next.Position.z;
                Assert.True(crossed > FInt32.One, $"{card} of side {seat} waits at {next.Position}");
            }
    }

    /// <summary>A king rests where his player sent him. Sent to a bridge he leaves the other half of it to his troops.</summary>
    [Fact]
    public void Troops_find_their_way_around_a_king_on_the_bridge()
    {
        foreach (var seat in (int[])[0, 1])
            foreach (var row in (int[])[12, 13, 14])
                foreach (var column in (int[])[1, 3, 4, 7])
                    foreach (var card in (int[])[102210100, 100210200, 100210400])
                    {
                        var battle = new TestBattle(Game);
                        battle.Spawn(Keep, seat ^ 1, Seen(seat, 3, 24), 10);
                        var king = battle.Spawn(King, seat, Seen(seat, 3, row));
                        var troop = battle.Spawn(Game.Card(card)!.CallID, seat, Seen(seat, column, 7));
                        battle.Run(32 * 15);
                        var crossed = seat == 0 ? troop.Position.z : -troop.Position.z;
                        Assert.True(crossed > FInt32.One, $"{card} of side {seat} waits at {troop.Position} for the king at {king.Position}");
                    }
    }

    [Fact]
    public void Two_medics_mend_twice_as_much_as_one()
    {
        int[] mended = [Mended(1), Mended(2)];
        Assert.True(mended[0] > 0);
        Assert.Equal(2 * mended[0], mended[1]);

        static int Mended(int medics)
        {
            var battle = new TestBattle(Game);
            var patient = battle.Spawn(Game.Card(100230100)!.CallID, 0, new(9, 5));
            for (var i = 0; i < medics; i++)
                battle.Spawn(Game.Card(101220100)!.CallID, 0, new((byte)(8 + (2 * i)), 5));
            patient.UnderAttack(null, patient.HP.m_Current - 1, forced: true);
            battle.Run(32 * 4);
            return patient.HP.m_Current - 1;
        }
    }

    [Fact]
    public void Nobody_stops_whoever_hides_in_smoke()
    {
        var battle = new TestBattle(Game);
        battle.Spawn(Keep, 1, new(4, 26));
        var hidden = battle.Spawn(Game.Card(100220100)!.CallID, 0, new(4, 5));
        battle.Run(32);
        Cast(battle, 102430100, 0, hidden.Position);
        battle.Run(1);
        Cast(battle, 100420100, 1, hidden.Position);
        var start = hidden.Position;
        battle.Run(16);
        Assert.True(hidden.Position.z > start.z + FInt32.Quarter);
    }

    /// <summary>Two allies have their cores on one half: none stands in another's, and a troop from behind gets past them all.</summary>
    [Fact]
    public void Allies_leave_room_between_their_cores()
    {
        KSGlobalEnum.RACE_TYPE[] races = [KSGlobalEnum.RACE_TYPE.HUMAN, KSGlobalEnum.RACE_TYPE.DEVIL, KSGlobalEnum.RACE_TYPE.FUSION];
        foreach (var (first, second) in races.SelectMany(race => races, (race, other) => (race, other)))
            for (byte column = 2; column < 16; column++)
            {
                var sim = Replay.Prepare(Game, Matches.SetUp(1, QXBattlePlayerID.MaxPlayers, first, first, second, second), BattleLog.None);
                sim.PlaceCores();
                Assert.All(sim.Units.OnField, core => Assert.Equal(core.Def.Template.Grid is null, core.Cells is null));

                KSQuorvexAI? squire = null;
                sim.Scene.UnitSummon(new(0), Game.Card(101210100)!.CallID, 1, 1, new(column, 5), 1, FInt32.Zero, made => squire = made);
                for (var frame = 0; frame < 32 * 9; frame++)
                    sim.Step();
                Assert.True(squire!.Position.z > -5, $"{first} and {second}, column {column}: it stays at {squire.Position}");
            }
    }

    /// <summary>A cell as the player of that seat counts them.</summary>
    private static Byte2 Seen(int seat, int x, int y) => seat == 0 ? new((byte)x, (byte)y) : new((byte)(17 - x), (byte)(29 - y));

    private static void Cast(TestBattle battle, int id, int seat, FVector3 at)
    {
        var card = new QXBattleData.Card(Game.Card(id)!, 1);
        var skill = Game.Skill(card.Def.CallID)!;
        KSSkill cast = id == Overture ? new KSRaceSkill(battle.Sim, skill, new(seat), card, 0) : new KSCardSkill(battle.Sim, skill, new(seat), card);
        cast.targetPos = at;
        cast.Cast();
    }

    /// <summary>How far from its unit, and from everybody else, each skill was seen.</summary>
    private sealed class Places : IBattleView
    {
        public List<(int Skill, float Distance)> Seen { get; } = [];

        void IBattleView.SkillCue(int skill, KSQuorvexAI? u, FVector3 at)
        {
            if (u is not null) Seen.Add((skill, u.Sim.Units.OnField.Append(u).Min(unit => FVector3.DistanceXZ(unit.Position, at).ToFloat())));
        }
    }
}
