namespace Battle.Tests;

public sealed class UnitBuffTests
{
    // All of class A, and worth 10 attack each: 301 to 304 by the four rules, 306 a debuff. 305 keeps debuffs off.
    private static readonly BattleContent Content = TestContent.Build(
        """
        { "Buff": {
            "301": { "BuffClass": "A", "BuffType": 1, "BuffRule": 0, "BuffEffect": 5, "BuffCond1": "0", "BuffCond3": "10", "MaxDurationTime": 9 },
            "302": { "BuffClass": "A", "BuffType": 1, "BuffRule": 1, "BuffEffect": 5, "BuffCond1": "0", "BuffCond3": "10", "MaxDurationTime": 9 },
            "303": { "BuffClass": "A", "BuffType": 1, "BuffRule": 2, "BuffEffect": 5, "BuffCond1": "0", "BuffCond3": "10", "MaxDurationTime": 9 },
            "304": { "BuffClass": "A", "BuffType": 1, "BuffRule": 3, "BuffEffect": 5, "BuffCond1": "0", "BuffCond3": "10", "MaxDurationTime": 9 },
            "305": { "BuffClass": "I", "BuffType": 1, "BuffEffect": 3, "BuffCond1": "1", "MaxDurationTime": 9 },
            "306": { "BuffClass": "A", "BuffType": 3, "BuffRule": 3, "BuffEffect": 5, "BuffCond1": "0", "BuffCond3": "10", "MaxDurationTime": 9 },
            "307": { "BuffClass": "S", "BuffType": 3, "BuffEffect": 4, "BuffCond1": "0", "BuffCond3": "-9", "MaxDurationTime": 9 },
            "308": { "BuffClass": "V", "BuffType": 1, "BuffEffect": 10, "BuffCond1": "0", "BuffCond2": "1", "BuffCond3": "5000", "MaxDurationTime": 9 }
        } }
        """);

    /// <param name="buffs">Numbers of buffs in the order in which they come; "-" in front ends them.</param>
    [Theory]
    [InlineData("301 301", 120, 2)]
    [InlineData("301 302", 110, 1)]
    [InlineData("301 303", 110, 1)]
    [InlineData("301 304", 120, 1)]
    [InlineData("301 -301 302", 120, 2)]
    [InlineData("305 306", 100, 1)]
    [InlineData("301 305 306", 110, 2)]
    public void The_new_buff_decides_whether_it_comes(string buffs, int attack, int count)
    {
        var unit = new TestBattle(Content).Spawn(2, 0, new(3, 5));
        foreach (var buff in buffs.Split(' '))
            if (buff[0] == '-') unit.Buffs.RemoveBuff(int.Parse(buff[1..]));
            else unit.Buffs.BindBUFF(int.Parse(buff), null, 1, FInt32.One);
        // Ended buffs count until the next buff pass.
        Assert.Equal((attack, count), (unit.Buffs.GetFinalAttack(100), unit.Buffs.buffList.Count));
    }

    [Fact]
    public void Nobody_walks_backwards()
    {
        var unit = new TestBattle(Content).Spawn(2, 0, new(3, 5));
        unit.Buffs.BindBUFF(307, null, 1, FInt32.One);
        Assert.Equal(FInt32.Zero, unit.Buffs.GetFinalMoveSpeed(unit.Def.Speed));
    }

    [Fact]
    public void An_attacker_heals_by_his_damage()
    {
        var battle = new TestBattle(Content);
        var (unit, victim) = (battle.Spawn(2, 0, new(3, 5)), battle.Spawn(2, 1, new(3, 7)));
        unit.UnderAttack(null, 200, forced: true);
        unit.Buffs.BindBUFF(308, null, 1, FInt32.One);
        victim.UnderAttack(unit, 100, forced: false);
        Assert.Equal((350, 400), (unit.HP.m_Current, victim.HP.m_Current));
    }
}
