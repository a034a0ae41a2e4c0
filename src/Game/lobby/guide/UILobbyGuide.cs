namespace Quorvex.Game;

/// <summary>
/// A guide without a script, for a lobby whose template has no machine: the tutorial's chest, the first epic card, and then the
/// next thing that a newcomer should do.
/// </summary>
public sealed class UILobbyGuide : UIGuide
{
    private const int CHEST_ID = 520010004, MatchTrophies = 100, GuildTrophies = 150;

    [Slot(Optional = true)] private Button? MatchButton;
    [Slot(Optional = true)] private Toggle? GuildToggle;

    public override void Run() => StartTask(DoGuide());

    public override void Stop() { }

    /// <summary>The player's only epic card, or better, as long as he has it once.</summary>
    internal static UICard? FindFirstEpicCard()
    {
        var found = UICardPage.Instance?.Cards.Where(static card => card is { obtained: true, cardData.Rarity: >= (int)KSGlobalEnum.CARD_RARITY.EPIC }).Take(2).ToArray();
        return found is [{ entityData.Count: <= 1 } only] ? only : null;
    }

    private IEnumerator DoGuide()
    {
        if (UILobby.Instance?.ChestWindow is { } chests && chests.GetChest(CHEST_ID) is { } chest)
        {
            if (ResourceBundle.Load<Node>("ChestVFX") is { } shine)
                chests.AddBackground(CHEST_ID, shine);
            var gesture = UIGesture.CreateTouch((UiNode)chest.Node, handleEvent: false);
            yield return chest.WaitOnState(UIChestItem.ELockState.EMPTY);
            gesture.Dispose();
            while (UILobby.Instance is { IsWorking: true } or { IsRevealing: true })
                yield return null;
            UILobby.Instance?.DoWork(DoFirstEpicCardGuide());
        }
        var trophies = QXClient.Account?.Trophy ?? 0;
        if (MatchButton is not null && trophies < MatchTrophies)
            UIGesture.CreateTouch((UiNode)MatchButton.Node, handleEvent: true);
        else if (GuildToggle is not null && trophies < GuildTrophies && QXClient.Account?.BelongGuild is not [{ ID: not 0 }, ..])
            UIGesture.CreateTouch((UiNode)GuildToggle.Node, handleEvent: true);
    }

    /// <summary>Offers to put the card into the deck.</summary>
    private static IEnumerator DoFirstEpicCardGuide()
    {
        if (FindFirstEpicCard() is not { } card || UILobby.Instance is not { } lobby)
            yield break;
        while (UIWindowManager.Count > 0)
            yield return null;
        var question = UIMessage.Ask(KSGlobalString.GUIDE_FIRST_EPIC);
        yield return question;
        if (!question.IsYes || UICardDeck.Instance is not { } deck)
            yield break;
        lobby.GotoPage(UICardPage.Instance!);
        deck.UseCard(card);
        while (deck.state == UICardDeck.State.Using)
            yield return null;
        lobby.GotoPage(UITownPage.Instance!);
    }
}
