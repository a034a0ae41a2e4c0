namespace Quorvex;

public static class CardEvolutions
{
    /// <summary>What the card's next step from a level costs and gives. A card's steps have consecutive numbers.</summary>
    public static AutoGen.CardEvolution? LookupNextNum(this AutoGen.Card card, int currentLevel)
    {
        if (card.MinEvolutionID is not [var id, ..]) return null;
        var first = CoreObjectProxyManager.Instance.getCoreObject<AutoGen.CardEvolution>(id);
        return first is null ? null : AutoGen.CardEvolution.Resolve(first.SerialNumber + currentLevel - first.Level);
    }
}
