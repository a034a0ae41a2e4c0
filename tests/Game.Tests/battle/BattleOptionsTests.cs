using Quorvex.Game;

namespace Game.Tests;

public sealed class BattleOptionsTests
{
    [Theory]
    [InlineData("--replay", "no-such-file")]
    [InlineData("--replay", "")]
    [InlineData("--watch", "--decks", "HUMAN:WIZARD")]
    public void AMatchThatCannotBeShownIsRefusedBeforeTheWindowOpens(params string[] args) =>
        Assert.Throws<ArgumentException>(() => BattleOptions.Read(args));
}
