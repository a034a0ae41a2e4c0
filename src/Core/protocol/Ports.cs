namespace Quorvex;

/// <summary>Where a server on this machine listens; 0 takes a free port. The server's first line of output is this as JSON.</summary>
public sealed record Ports(int Login = 0, int Lobby = 0, int Battle = 0, int Http = 0)
{
    /// <summary>Only this machine can reach it.</summary>
    public const string Host = "127.0.0.1";
}
