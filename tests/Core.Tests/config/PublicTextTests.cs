/*
 * Checks which player names PublicText.IsDecentName accepts, across scripts, combining marks,
 * emoji and invisible or direction-changing characters.
 */
namespace Core.Tests;

[Collection(ClientStore.Name)]
public sealed class PublicTextTests : IDisposable
{
    private readonly ClientStore store = new();

    public void Dispose() => store.Dispose();

    /// <summary>
    /// Context decides in several cases: two combining marks on a letter pass but three do not, and
    /// a zero-width joiner passes between emoji but not between letters or at the end. The last
    /// case is half a surrogate pair.
    /// </summary>
    [Theory]
    [InlineData("Ann", true)]
    [InlineData("名無し 3", true)]
    [InlineData("أحمد", true)]
    [InlineData("Nguye\u0302\u0303n", true)]
    [InlineData("👩\u200D🚀 Eve ❤\uFE0F", true)]
    [InlineData("👩🏽\u200D🚀", true)]
    [InlineData("", false)]
    [InlineData(" \u00A0", false)]
    [InlineData("\u3164", false)] // a letter without a picture
    [InlineData("\u0301", false)]
    [InlineData("A\u0301\u0302\u0303", false)] // covers the line above
    [InlineData("A\u202Ennb", false)] // runs backwards
    [InlineData("An\u200Bn", false)]
    [InlineData("A\u200Dnn", false)]
    [InlineData("👩\u200D", false)]
    [InlineData("A\nB", false)]
    [InlineData("A\u2028B", false)]
    [InlineData("A\uE000", false)]
    [InlineData("A\uD83D", false)]
    public void A_name_can_be_seen_and_stays_in_its_place(string name, bool isDecent) => Assert.Equal(isDecent, PublicText.IsDecentName(name));
}
