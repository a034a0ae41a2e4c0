/*
 * Asks for a German culture and expects .NET to refuse it, as in globalization-invariant mode.
 */
using System.Globalization;

namespace Core.Tests;

public class BuildTests
{
    [Fact]
    public void No_other_culture_than_the_invariant_one_can_come_in() =>
        Assert.Throws<CultureNotFoundException>(() => new CultureInfo("de-DE"));
}
