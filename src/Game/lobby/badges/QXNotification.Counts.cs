namespace Quorvex.Game;

/// <summary>What each badge counts. The rules read records and no screens, so a badge is right before its page was ever open.</summary>
public sealed partial class QXNotification
{
    /// <summary>Marked kinds are counted in this order. Where there is nothing to count yet, null leaves the last count.</summary>
    private static readonly (ENotifyID Kind, Func<AutoGen.Account, int?> Count)[] Rules =
    [
        (ENotifyID.LeveUpCard, CardsToImprove),
    ];

    /// <summary>The player has the copies and the gold for the next level.</summary>
    private static int? CardsToImprove(AutoGen.Account account) => account.CardBackpack?.Count(id =>
        AutoGen.CardEntity.Resolve(id.ID) is { } held && AutoGen.Card.Resolve(held.Template)?.LookupNextNum(held.Lv) is { } next &&
        held.Count >= next.Number && account.Gold >= next.Gold);
}
