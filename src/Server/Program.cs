using Quorvex;
using Quorvex.Server;

try
{
    return GameServer.Run(ServerOptions.Read(args));
}
catch (ServerException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
