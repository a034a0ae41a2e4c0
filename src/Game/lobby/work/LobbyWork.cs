namespace Quorvex.Game;

/// <summary>
/// What the lobby does for its player, in an order that no impatient finger can upset: one task at a time in its only slot, the
/// requests in their line, and the way back when the connection is lost.
/// </summary>
internal sealed partial class LobbyWork
{
    private readonly UILobby lobby;
    private readonly KSObjectCoroutine slot, reconnection;

    public LobbyWork(UILobby lobby) => (this.lobby, slot, reconnection, Line) = (lobby, new(lobby), new(lobby), new(lobby, this));

    public RequestLine Line { get; }

    public bool IsRunning => slot.IsRunning;

    /// <summary>A second tap finds the slot taken, so it does nothing twice.</summary>
    public bool Do(IEnumerator task)
    {
        if (slot.IsRunning || QXClient.CurrentServer == ConnectionStatus.BATTLE)
            return false;
        slot.StartCoroutineFull(task);
        return true;
    }

    public void Post(IEnumerator task)
    {
        if (slot.IsRunning)
            lobby.StartTask(Wait(task));
        else
            Do(task);
    }

    /// <summary>The lobby is being left.</summary>
    public void Stop()
    {
        slot.Reset();
        reconnection.Reset();
    }

    private IEnumerator Wait(IEnumerator task)
    {
        while (slot.IsRunning)
            yield return null;
        Do(task);
    }
}
