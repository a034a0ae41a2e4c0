using Microsoft.Data.Sqlite;
using Quorvex.Server;

if (args.Contains("--help"))
{
    Console.WriteLine(ServerOptions.Help);
    return 0;
}
try
{
    return GameServer.Run(ServerOptions.Read(args));
}
catch (Exception error) when (error is ServerException or SqliteException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
