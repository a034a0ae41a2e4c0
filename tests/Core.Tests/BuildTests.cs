namespace Core.Tests;

public class BuildTests
{
    [Fact]
    public void The_process_runs_in_the_invariant_culture() =>
        Assert.Equal("0.5", 0.5.ToString());
}
