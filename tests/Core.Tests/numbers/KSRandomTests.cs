/*
 * Checks that KSRandom produces a fixed sequence for a seed. Known samples pin its start, and a
 * comparison with the platform's seeded Random covers mixed kinds of draws. As both generators
 * advance together, one draw too many or too few in any method shows in the values after it.
 */
namespace Core.Tests;

public class KSRandomTests
{
    [Theory]
    [InlineData(0, 1559595546, 1755192844, 1649316166)]
    [InlineData(1, 534011718, 237820880, 1002897798)]
    public void The_first_samples_of_a_seed(int seed, int first, int second, int third)
    {
        var random = new KSRandom(seed);
        Assert.Equal([first, second, third], [random.Next(), random.Next(), random.Next()]);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(-5)]
    [InlineData(int.MaxValue)]
    [InlineData(int.MinValue)]
    public void Draws_follow_the_platforms_seeded_generator(int seed)
    {
        // Both use the same published algorithm.
        var expected = new Random(seed);
        var random = new KSRandom(seed);
        for (var i = 0; i < 500; i++)
        {
            Assert.Equal(expected.Next(), random.Next());
            Assert.Equal(expected.Next(77), random.Next(77));
            Assert.Equal(expected.Next(-9, 10_000), random.Range(-9, 10_000));
            // The width of this range exceeds int.MaxValue, so a single sample cannot cover it;
            // the following draws show that both generators have used up the same amount.
            Assert.Equal(expected.Next(int.MinValue, int.MaxValue), random.Range(int.MinValue, int.MaxValue));
            Assert.Equal(expected.NextDouble(), random.NextDouble());
        }
    }

    [Fact]
    public void Every_range_costs_a_draw()
    {
        var random = new KSRandom(0);
        Assert.Equal(5, random.Range(5, 5));
        Assert.Equal(0, random.Next(0));
        // The two draws above had only one possible result but still used up samples, so this is
        // the third sample of seed 0. Skipping them would shift the whole sequence.
        Assert.Equal(1649316166, random.Next());
        // The first sample divided by int.MaxValue is about 0.72624, and times 10,000 that is cut
        // to 7262.
        Assert.Equal(7262, new KSRandom(0).Range(0, 10_000));
    }
}
