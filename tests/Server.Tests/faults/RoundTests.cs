using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>
/// From the town into a match and back, while the game or the server dies on the way. ROUNDS says how often, SEED when; with CALM=1
/// nothing dies, and the memory has to stay as it is.
/// </summary>
public sealed class RoundTests : IDisposable
{
    private const int Warm = 10, MostGrowth = 4 << 20;

    // Slow enough for a busy machine to come back into a match before it is over.
    private readonly RunningServer server = new(pace: 40);
    private readonly ITestOutputHelper output;
    private readonly Random dice = new(Setting.Of("SEED", 1));
    private readonly List<string> read = [];
    private Gamer gamer;

    public RoundTests(ITestOutputHelper output) => (this.output, gamer) = (output, new(server));

    public void Dispose()
    {
        gamer.Dispose();
        server.Dispose();
    }

    [Fact]
    public void Whoever_wants_to_fight_comes_back_with_a_result()
    {
        var (rounds, isCalm) = (Setting.Of("ROUNDS", 2), Setting.Of("CALM", 0) == 1);
        var (device, warm) = (gamer.Client.Device, 0L);
        for (var round = 1; round <= rounds; round++)
        {
            var (trouble, isInMatch, frames) = (isCalm ? 2 : dice.Next(3), dice.Next(2) == 0, (int)Math.Pow(2, dice.NextDouble() * 12));
            var fought = gamer.Client.Account.BattleCount;
            read.Clear();
            gamer.Client.Until(() => IsBack(fought) || trouble < 2 && (!isInMatch || QXModuleManager.current is QXBattle) && frames-- < 0);
            if (!IsBack(fought))
            {
                output.WriteLine($"{round}: the {(trouble == 0 ? "server" : "game")} dies in {QXModuleManager.current?.GetType().Name}, {UIWindowManager.TopWindow?.GetType().Name}");
                if (trouble == 0)
                {
                    server.Kill();
                }
                else
                {
                    gamer.Kill();
                    gamer = new(server, device: device, waits: false);
                }
                gamer.Client.Until(() => IsBack(fought));
                output.WriteLine(string.Join(" | ", read));
                Assert.True(read.Count < 2, string.Join(" | ", read));
            }
            Assert.Equal(fought + 1, gamer.Client.Account.BattleCount);
            if (round % Warm != 0) continue;
            var memory = GC.GetTotalMemory(forceFullCollection: true);
            output.WriteLine($"{round}: {memory / 1048576.0:0.0} MB");
            if (warm == 0) warm = memory;
            if (isCalm) Assert.InRange(memory, 0, warm + MostGrowth);
        }
    }

    /// <summary>Does what a player does who wants one match, and nothing else.</summary>
    private bool IsBack(int fought)
    {
        // What only says that he waits has no button and goes by itself, and a question has two.
        if (UIMessage.Instance is { isShown: true } box && Scene.Find("row/Yes") is { IsActive: true } && Scene.Find("row/No") is not { IsActive: true } && box.Node.GetBelow<Label>()?.Text is { } text
            && read.LastOrDefault() != text) read.Add(text);
        gamer.Agree();
        UIGuideMachine.Instance?.Remove();
        if (QXModuleManager.current is QXBattle battle)
        {
            if (battle.Sim is not { State: not State.WAIT_START }) return false;
            if (battle.Clock.Computers.Count == 0)
            {
                var own = QXBattleData.Instance.MainID;
                battle.Clock.Computers.Add(new(battle.Clock.Controls, own.Index, own.Opponent.Index, new(40, 100), 1));
            }
            if (!battle.Turns.SyncActions) battle.LeaveResult();
            return false;
        }
        if (UILobby.Instance is not { } lobby || QXModuleManager.Loading is not { Node.Active: false }) return false;
        if (UIWindowManager.TopWindow is { } window and not UIGeneralMatchWindow) window.Close();
        if (lobby.IsMatching || !lobby.DoWork(Array.Empty<object>().GetEnumerator())) return false;
        if (QXClient.Account!.BattleCount > fought) return true;
        lobby.Match(MatchType.NormalGame);
        return false;
    }
}
