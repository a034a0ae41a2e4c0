using Quorvex;

namespace Engine.Tests;

public sealed class OnlyOneTests : IDisposable
{
    private readonly PlatformOptions profile = new() { Data = Directory.CreateTempSubdirectory("quorvex").FullName };

    public void Dispose() => Directory.Delete(profile.Data!, recursive: true);

    [Fact]
    public void A_second_start_calls_the_first_and_a_later_one_takes_its_place()
    {
        using var engine = Quorvex.Engine.Headless(new());
        var heard = new List<string>();
        using (var first = OnlyOne.Enter(profile)!)
        using (first.Listen(heard.Add))
        {
            Assert.Null(OnlyOne.Enter(profile, "quorvex://invitation"));
            Assert.Null(OnlyOne.Enter(profile));
            using var neighbour = OnlyOne.Enter(profile with { Profile = "neighbour" });
            Assert.NotNull(neighbour);
            for (var tries = 0; heard.Count < 2 && tries < 1000; tries++, Thread.Sleep(1)) engine.Step();
        }
        Assert.Equal(["quorvex://invitation", ""], heard);
        using var later = OnlyOne.Enter(profile);
        Assert.NotNull(later);
    }
}
