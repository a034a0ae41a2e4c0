using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>A place in a running match: whose it is, the connection that speaks for it, and what it wants to do next.</summary>
internal sealed class Seat(int index, Player player, bool isHuman)
{
    private const int MostEachTurn = 32;

    private readonly Queue<KSLSAction> waiting = [];

    /// <summary>The clients count their actions from the check-in on, to scramble them.</summary>
    private long received;

    public int Index => index;
    public Player Player => player;
    public bool IsHuman => isHuman;

    /// <summary>Opens the seat. It is new after a restart of the server.</summary>
    public string Token { get; } = Secrets.New();

    public Session? Session { get; private set; }

    /// <summary>The client has loaded the match and waits for the turns.</summary>
    public bool IsReady { get; set; }

    /// <summary>The client knows how the match has ended.</summary>
    public bool HasResult { get; set; }

    public void Sit(Session? session) => (Session, IsReady, received) = (session, false, 0);

    /// <summary>What the client did, without what was not scrambled as it should be.</summary>
    public IEnumerable<KSLSAction> Restore(KSLSActionList scrambled)
    {
        for (var i = 0; i < scrambled.Count; i++)
            if (scrambled[i].TryRestore(received++, out var action))
                yield return action;
    }

    public void Plan(KSLSAction action) => waiting.Enqueue(action);

    /// <summary>Too many wait for their turn: no human plays so fast.</summary>
    public bool IsOverrun => waiting.Count > Limits.WaitingActions;

    /// <summary>Moves the next actions into a turn, as the referee lets them. What does not fit waits for the one after.</summary>
    public void Act(Referee referee, List<KSLSAction> turn)
    {
        for (var left = MostEachTurn; left > 0 && turn.Count < KSLSActionList.MaxStored && waiting.TryDequeue(out var action); left--)
            if (!IsPassing(action) && referee.Admit(action) is { } admitted) turn.Add(admitted);
    }

    /// <summary>Of a card that moves over the field the partner sees only the last place in a turn.</summary>
    private bool IsPassing(KSLSAction action) =>
        action.ActionType == KSLSAction.CardShowDeployHint && waiting.TryPeek(out var next) && next.ActionType == KSLSAction.CardShowDeployHint;
}
