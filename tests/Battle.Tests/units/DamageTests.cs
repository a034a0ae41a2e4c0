/*
 * Follows a victim with 500 hit points through locks, hits and healing. HP.m_Current is what it
 * has, PredictHp what remains once the announced hits have landed, and the two must come together
 * again when a hit fails to arrive. Kills, substitutes and the limits of healing are checked the
 * same way.
 */
namespace Battle.Tests;

public sealed class DamageTests
{
    private readonly TestBattle battle = new();
    private readonly KSQuorvexAI unit, victim;

    /// <summary>
    /// Runs before each test case, so each has a fresh pair of units on opposite sides.
    /// </summary>
    public DamageTests()
    {
        unit = battle.Spawn(2, 0, new(3, 5));
        victim = battle.Spawn(2, 1, new(3, 7));
    }

    [Fact]
    public void A_unit_that_is_sure_to_die_is_no_target()
    {
        // The two locks add up to the full 500, so the victim is given up as a target before any
        // hit has landed.
        victim.UnderLockOn(unit, 300);
        victim.UnderLockOn(unit, 200);
        Assert.False(victim.IsCanBeTarget);

        // One hit lands and the other never does: after 2 s it is given back.
        victim.UnderAttack(unit, 200, forced: false);
        // The hit of 200 was already reckoned in, so it lowers only the real value; the 300 still
        // to come keep the prediction at 0.
        Assert.Equal((300, 0), (victim.HP.m_Current, victim.PredictHp));
        battle.Run(62);
        Assert.Equal(0, victim.PredictHp);
        battle.Run(2);
        Assert.Equal(300, victim.PredictHp);
    }

    [Fact]
    public void The_last_hit_kills_once_and_gets_the_kill()
    {
        victim.UnderAttack(unit, 499, forced: false);
        Assert.False(victim.IsDead);
        var other = battle.Spawn(2, 0, new(4, 5));
        victim.UnderAttack(other, 1, forced: false);
        // A hit on the dead victim must not count as another kill.
        victim.UnderAttack(unit, 100, forced: false);
        Assert.True(victim.IsDead);
        Assert.Equal((0, 1), (unit.TotalKillCount, other.TotalKillCount));
        // Whatever pushes or frees it, a dead unit stays dead.
        victim.ChangeState(KSQuorvexAI.SearchMoveStateID);
        Assert.Equal(KSQuorvexAI.DeathStateID, victim.CurrentState!.m_StateID);
    }

    [Fact]
    public void A_substitute_takes_the_damage()
    {
        var other = battle.Spawn(2, 1, new(4, 7));
        victim.Companions.SetSubstitute(other);
        // Even the lock goes to the substitute, so the victim's prediction stays at 500.
        victim.UnderLockOn(unit, 100);
        victim.UnderAttack(unit, 100, forced: false);
        Assert.Equal((500, 500, 400), (victim.HP.m_Current, victim.PredictHp, other.HP.m_Current));
    }

    [Theory]
    [InlineData(100, 400)]
    [InlineData(900, 500)]
    [InlineData(-100, 200)]
    public void Healing_stops_at_the_maximum_and_a_negative_one_hurts(int amount, int expected)
    {
        // Healing starts from 300: 100 gives 400, 900 stops at 500, and -100 leaves 200.
        unit.UnderAttack(null, 200, forced: true);
        unit.RecoveryHP(amount);
        Assert.Equal(expected, unit.HP.m_Current);
    }
}
