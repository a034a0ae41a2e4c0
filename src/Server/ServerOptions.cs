using System.Globalization;

namespace Quorvex.Server;

/// <summary>Something that the person who starts the server has to put right.</summary>
public sealed class ServerException(string message) : Exception(message);

/// <summary>The command line.</summary>
public sealed record ServerOptions
{
    public const string Help = """
          --data FOLDER          where the accounts are
          --ports A,B,C,D        for log-in, lobby, battles and web; 0 is any, and without them the last ones serve again
          --time-offset SECONDS  moves the date; or a file that holds them
          --seed NUMBER          chooses what chests hold
          --pace NUMBER          how many times faster matches run
          --help                 this list
        """;

    public required string Data { get; init; }

    /// <summary>None is where the last server in the folder listened.</summary>
    public Ports? Ports { get; init; }

    public string TimeOffset { get; init; } = "0";

    /// <summary>Chance is made of this, the account and its draws: the same seed gives the same chests.</summary>
    public int Seed { get; init; }

    /// <summary>How many times faster than usual matches run, for tests and trials.</summary>
    public int Pace { get; init; } = 1;

    public static ServerOptions Read(string[] args)
    {
        string? data = null;
        var options = new ServerOptions { Data = "" };
        if (args.Length % 2 != 0) throw new ServerException($"{args[^1]} needs a value");
        for (var i = 0; i < args.Length; i += 2)
        {
            var value = args[i + 1];
            switch (args[i])
            {
                case "--data": data = value; break;
                case "--ports": options = options with { Ports = ReadPorts(value) }; break;
                case "--time-offset": options = options with { TimeOffset = value }; break;
                case "--seed": options = options with { Seed = Number(value) }; break;
                case "--pace": options = options with { Pace = Math.Max(1, Number(value)) }; break;
                default: throw new ServerException($"{args[i]} is unknown");
            }
        }
        return options with { Data = data ?? throw new ServerException("--data FOLDER says where the accounts are") };
    }

    private static Ports ReadPorts(string text) => text.Split(',') is [var login, var lobby, var battle, var http]
        ? new(Port(login), Port(lobby), Port(battle), Port(http))
        : throw new ServerException("--ports needs four numbers: LOGIN,LOBBY,BATTLE,HTTP");

    private static int Port(string text) => Number(text) is >= 0 and <= ushort.MaxValue and var port ? port : throw new ServerException($"{text} is no port");

    private static int Number(string text) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
        ? number : throw new ServerException($"{text} is no number");
}
