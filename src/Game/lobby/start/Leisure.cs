using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// Knows when the player has time for what he has not asked for: gifts, offers and guides. He stands in the town then, and touches
/// nothing. After the first one of a visit he has to rest long for the next, for mostly he wants to play.
/// </summary>
public sealed class Leisure : Component
{
    private const double Rest = 4, LongRest = 60;

    /// <summary>On the page to which a lesson has led him it goes on sooner: there is no battle to begin.</summary>
    private const double LessonRest = 1;

    /// <summary>Within so many seconds nobody can have seen what has come.</summary>
    private const double Reaction = 0.5;

    private double busyAt;
    private bool hasCome;

    /// <summary>The game has just started. Its gifts come at once, one after the other, until the player goes elsewhere.</summary>
    public bool IsWelcome { get; set; }

    /// <summary>The next gift follows another one: a tap that comes with it is not meant for the town.</summary>
    public bool IsAmidGifts => IsWelcome && hasCome;

    /// <summary>A guide may begin.</summary>
    public bool IsThere => IsActive && IsInTown && Rested >= (hasCome ? LongRest : Rest);

    /// <summary>He has come to the town and begun nothing yet: he may see what his last battle has brought.</summary>
    public bool IsFree => IsInTown && Rested >= Reaction;

    /// <summary>A lesson that has begun may go on.</summary>
    public bool IsThereForMore => IsInTown ? Rested >= Rest : Rested >= LessonRest && IsAt(UICardPage.Instance);

    /// <summary>Ends when a gift may come. Until the next long rest it is the only one. The longest wait has the first turn.</summary>
    /// <param name="isAwaited">The player knows of it, and it comes as soon as he is in the town.</param>
    public IEnumerator WaitForTurn(bool isAwaited = false)
    {
        while (isAwaited || IsWelcome ? !IsActive || !IsInTown || IsBusy : !IsThere)
            yield return null;
        TakeTurn();
    }

    /// <summary>Something has just come by itself. Until this has ended, a tap still counts for what was there before.</summary>
    public TaskHandle Introduce()
    {
        TakeTurn();
        return StartTask(LetThrough());
    }

    protected override void OnCreate()
    {
        busyAt = Clock.Real;
        // The video that was offered with the last result was what came by itself.
        hasCome = QXBattleData.Instance.HasOfferedBonus;
    }

    protected override void OnFrame()
    {
        if (IsBusy)
            busyAt = Clock.Real;
        IsWelcome &= IsInTown;
    }

    private static bool IsInTown => IsAt(UITownPage.Instance);

    private static bool IsBusy => UIWindowManager.Count > 0 || UIMessage.Instance is { isShown: true } || KSADManager.IsShowing ||
        QXModuleManager.Loading is not { Node.Active: false } || UILobby.Instance is not { IsWorking: false, IsRevealing: false, PageManager.IsMoving: false };

    private double Rested => Clock.Real - Math.Max(busyAt, Engine.Current?.TouchedAt ?? 0);

    private static bool IsAt(Component? page) => page is not null && UILobby.Instance?.CurrentPage == page.Node;

    /// <summary>Whoever asks in the same moment finds the player busy already.</summary>
    private void TakeTurn() => (hasCome, busyAt) = (true, Clock.Real);

    private static IEnumerator LetThrough()
    {
        var (start, engine) = (Clock.Real, Engine.Current!);
        SetTaking(false);
        using var end = new AtEnd(static () => SetTaking(true));
        while (Clock.Real - start < Reaction && (engine.TouchedAt < start || engine.Input.IsDown))
            yield return null;
    }

    /// <summary>Windows and boxes take taps, or let them through.</summary>
    private static void SetTaking(bool isTaking)
    {
        foreach (var layer in (Component?[])[UIWindowManager.Instance, UIMessage.Instance])
            if (layer is not null)
                (layer.Node.Get<Group>() ?? layer.Node.Add<Group>()).Blocks = isTaking;
    }
}
