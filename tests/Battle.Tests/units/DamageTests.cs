namespace Battle.Tests;

public sealed class DamageTests
{
    private readonly TestBattle _battle = new();
    private readonly KSQuorvexAI _unit, _victim;

    public DamageTests()
    {
        _unit = _battle.Spawn(2, 0, new(3, 5));
        _victim = _battle.Spawn(2, 1, new(3, 7));
    }

    [Fact]
    public void Who_is_sure_to_die_is_no_target()
    {
        _victim.UnderLockOn(_unit, 300);
        _victim.UnderLockOn(_unit, 200);
        Assert.False(_victim.IsCanBeTarget);

        // One hit lands and the other never does: after 2 s it is given back.
        _victim.UnderAttack(_unit, 200, forced: false);
        Assert.Equal((300, 0), (_victim.HP.m_Current, _victim.PredictHp));
        _battle.Run(62);
        Assert.Equal(0, _victim.PredictHp);
        _battle.Run(2);
        Assert.Equal(300, _victim.PredictHp);
    }

    [Fact]
    public void The_last_hit_kills_once_and_gets_the_kill()
    {
        _victim.UnderAttack(_unit, 499, forced: false);
        Assert.False(_victim.IsDead);
        var other = _battle.Spawn(2, 0, new(4, 5));
        _victim.UnderAttack(other, 1, forced: false);
        _victim.UnderAttack(_unit, 100, forced: false);
        Assert.True(_victim.IsDead);
        Assert.Equal((0, 1), (_unit.TotalKillCount, other.TotalKillCount));
        // Whatever pushes or frees it, a dead unit stays dead.
        _victim.ChangeState(KSQuorvexAI.SearchMoveStateID);
        Assert.Equal(KSQuorvexAI.DeathStateID, _victim.CurrentState!.m_StateID);
    }

    [Fact]
    public void A_substitute_takes_the_damage()
    {
        var other = _battle.Spawn(2, 1, new(4, 7));
        _victim.Companions.SetSubstitute(other);
        _victim.UnderLockOn(_unit, 100);
        _victim.UnderAttack(_unit, 100, forced: false);
        Assert.Equal((500, 500, 400), (_victim.HP.m_Current, _victim.PredictHp, other.HP.m_Current));
    }

    [Theory]
    [InlineData(100, 400)]
    [InlineData(900, 500)]
    [InlineData(-100, 200)]
    public void Healing_stops_at_the_maximum_and_a_negative_one_hurts(int amount, int expected)
    {
        _unit.UnderAttack(null, 200, forced: true);
        _unit.RecoveryHP(amount);
        Assert.Equal(expected, _unit.HP.m_Current);
    }
}
