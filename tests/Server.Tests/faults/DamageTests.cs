/*
 * Checks that the server starts and still knows its players after its account file was damaged
 * while it was down. Twelve players take names, then each round kills the server, replaces the
 * file with a newly spoiled version of one sound copy, and lets them log in again and look up
 * their names. That copy must be made after the names are set, or it would lack them.
 */
namespace Server.Tests;

/// <summary>A disk that damages the accounts of a running server again and again. DAMAGES says how often, SEED where.</summary>
public sealed class DamageTests(RunningServer server)
{
    private const int Players = 12, Page = 4096;

    [Fact]
    public void Whatever_is_damaged_the_server_starts_and_knows_everybody()
    {
        using var client = new Client(server); // for the data sheet
        var players = Enumerable.Range(0, Players).Select(_ => new Rival(server)).ToArray();
        foreach (var player in players)
            Up.SetPlayerName.Send(player.Net, $"Rook {-player.Account}");
        Array.ForEach(players, static player => player.Catch());
        // The next start makes a new copy.
        server.Kill(static file => Array.ForEach(CopiesOf(file), File.Delete));
        byte[] sound = [];
        var dice = new Random(Setting.Of("SEED", 1));
        for (var (round, rounds) = (0, Setting.Of("DAMAGES", 1)); round < rounds; round++)
        {
            server.Kill(file =>
            {
                if (sound.Length == 0) sound = File.ReadAllBytes(CopiesOf(file).Single());
                // Each round spoils a new array made from the sound bytes, so damage does not add
                // up over the rounds.
                var (bytes, place) = (sound.ToArray(), dice.Next(sound.Length));
                // By turns one bit flips, one page becomes noise, or the file is cut short. Place
                // 5000 means bytes 4096 to 8191 for the page and a length of 5000 for the cut.
                if (round % 3 == 0) bytes[place] ^= (byte)(1 << dice.Next(8));
                else if (round % 3 == 1) dice.NextBytes(bytes.AsSpan(place / Page * Page, Page));
                else Array.Resize(ref bytes, place);
                Write(file, bytes);
            });
            foreach (var player in players)
            {
                player.EnterLobby();
                Assert.Equal($"Rook {-player.Account}", player.Get<AutoGen.Account>(player.Account).PlayerName);
            }
        }
        Array.ForEach(players, static player => player.Dispose());
        server.Kill(file => Write(file, sound));
    }

    private static string[] CopiesOf(string file) => Directory.GetFiles(Path.GetDirectoryName(file)!, "*.copy-*");

    private static void Write(string file, byte[] bytes)
    {
        // A log left beside the file would belong to the bytes that are replaced here.
        File.Delete(file + "-wal");
        File.WriteAllBytes(file, bytes);
    }
}
