using static Server.Tests.Wire;

namespace Server.Tests;

/// <summary>A player in the lobby. Around each thing that he does the connection breaks, or the server dies.</summary>
/// <param name="dice">Without them nothing happens.</param>
internal sealed class TroubledGamer : IDisposable
{
    private readonly RunningServer server;
    private readonly Random? dice;
    private readonly ITestOutputHelper output;
    private readonly Wire wire;

    public TroubledGamer(RunningServer server, string device, Random? dice, ITestOutputHelper output)
    {
        (this.server, this.dice, this.output, wire) = (server, dice, output, new(server.LobbyPort));
        Gamer = new(server, wire.Port, device);
    }

    public Gamer Gamer { get; }

    /// <summary>Does something, and sees it through to its end.</summary>
    /// <param name="begin">False when the lobby is busy.</param>
    /// <returns>What the player has read meanwhile, but that there was no connection and that he had to wait.</returns>
    public string Do(string name, Func<UILobby, bool> begin)
    {
        var (lobby, read, frames) = (UILobby.Instance!, new List<string>(), -1);
        if (dice?.Next(4) == 0)
        {
            frames = dice.Next(8);
            output.WriteLine($"{name}: the server dies after {frames} frames");
        }
        else if (dice is not null)
        {
            var (kind, way, after) = ((Kind)dice.Next(3), (Way)dice.Next(2), dice.Next(2));
            output.WriteLine($"{name}: cut {kind} {after} {way}");
            wire.Break(kind, way, after);
        }
        Gamer.Client.Until(() => begin(lobby));
        Gamer.Client.Hurry(() =>
        {
            if (frames-- == 0) server.Kill();
            if (UIMessage.Instance is { isShown: true } box && box.Node.GetBelow<Label>()?.Text is { } text
                && text != KSGlobalString.SVError(ClientErrors.Reconnect) && text != QXLocalization.Get(KSGlobalString.WAITING) && read.LastOrDefault() != text) read.Add(text);
            Gamer.Agree();
            if (UIWindowManager.TopWindow is LoginRewardWindow calendar) calendar.Touch();
            else if (UIWindowManager.TopWindow is not UIStreakChestWindow) UIWindowManager.TopWindow?.Close();
            return frames < 0 && UIMessage.Instance is { isShown: false } && UIWindowManager.Count == 0 && !lobby.IsRevealing && !lobby.IsSavingDecks && IsFree(lobby);
        });
        return string.Join(" | ", read);
    }

    public static bool IsFree(UILobby lobby) => lobby.DoWork(Enumerable.Empty<object>().GetEnumerator());

    public void Dispose()
    {
        Gamer.Dispose();
        wire.Dispose();
    }
}
