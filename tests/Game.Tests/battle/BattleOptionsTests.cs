using Quorvex.Game;

namespace Game.Tests;

public sealed class BattleOptionsTests
{
    [Theory]
    [InlineData("--replay", "no-such-file")]
    [InlineData("--replay", "")]
    [InlineData("--watch", "--decks", "HUMAN:WIZARD")]
    public void A_match_that_cannot_be_shown_is_refused_before_a_window_opens(params string[] args) =>
        Assert.Throws<ArgumentException>(() => BattleOptions.Read(args));
}
