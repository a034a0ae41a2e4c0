namespace Server.Tests;

/// <summary>The server dies and comes back at any moment between the splash and the town. DEATHS says how often, SEED when.</summary>
public sealed class DeathTests(RunningServer server)
{
    [Fact]
    public void Whenever_the_server_dies_the_game_starts()
    {
        var dice = new Random(Setting.Of("SEED", 1));
        for (var left = Setting.Of("DEATHS", 2); left > 0; left--)
        {
            var death = server.KillAfter(dice.Next(1000));
            using var gamer = new Gamer(server);
            gamer.Client.Hurry(() =>
            {
                gamer.Agree();
                return !death.IsAlive;
            });
            var isAnswered = false;
            UILobby.Instance!.PostWork(Ask());
            gamer.Client.Hurry(() =>
            {
                gamer.Agree();
                return isAnswered;
            });

            System.Collections.IEnumerator Ask()
            {
                var ask = UILobby.Ask(QXClient.GetPlayerUpdateInfo, Lost.Resend);
                yield return ask;
                isAnswered = !ask.isError;
            }
        }
    }
}
