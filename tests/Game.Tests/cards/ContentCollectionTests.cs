/*
 * Checks that GetCard finds cards by ID in an unsorted list, and gives the default card for an ID
 * between the listed ones (8) or below them (0). OnActivated runs before the lookup.
 */
using Quorvex.Game;

namespace Game.Tests;

public class ContentCollectionTests
{
    [Theory]
    [InlineData(3, "c")]
    [InlineData(7, "a")]
    [InlineData(9, "b")]
    [InlineData(8, "default")]
    [InlineData(0, "default")]
    public void Finds_cards_however_they_are_listed(int id, string figure)
    {
        var collection = new QXContentCollection
        {
            m_DefaultCard = new() { figure = "default" },
            m_Cards = [new() { ID = 7, figure = "a" }, new() { ID = 9, figure = "b" }, new() { ID = 3, figure = "c" }],
        };
        collection.OnActivated();
        Assert.Equal(figure, collection.GetCard(id).figure);
    }
}
