using Microsoft.Data.Sqlite;
using Quorvex.Server;

try
{
    return GameServer.Run(ServerOptions.Read(args));
}
catch (Exception error) when (error is ServerException or SqliteException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
