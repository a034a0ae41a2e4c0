using System.Buffers.Binary;
using System.Diagnostics;
using System.Net.Sockets;

namespace Quorvex.Server;

/// <summary>
/// One connection: a method for each request, in one file a subject. A method checks, changes records and answers once, or
/// refuses. What it threw in the middle of is undone.
/// </summary>
public sealed partial class Session
{
    private readonly Socket socket;
    private readonly World world;
    private readonly CTechnologyTCP link;
    private readonly Outbox outbox;
    private readonly Turns turns;
    private readonly Mirror mirror = new();
    private Player? player;
    private Operation? request;
    private ErrorCode outcome;
    private bool isAnswered;
    private volatile bool isClosing;

    public Session(Socket socket, World world, Inbox inbox)
    {
        (this.socket, this.world) = (socket, world);
        outbox = new(socket);
        turns = new(inbox);
        Net = Methods(Send, this);
        link = new(Unpack)
        {
            Received = message =>
            {
                var number = received;
                turns.Add(() => Run(message, number));
            },
            Ended = () => turns.Add(() => world.Do(Leave)),
            EndsOnBrokenBody = true,
        };
    }

    /// <exception cref="ServerException">Requests have no method here: nobody could connect.</exception>
    public static void Check()
    {
        try
        {
            Methods(static _ => true, null);
        }
        catch (InvalidOperationException error)
        {
            throw new ServerException($"Server/sessions lacks methods of Session:\n{error.Message}");
        }
    }

    /// <summary>Begins to listen.</summary>
    internal void Start() => link.Accept(socket);

    /// <summary>Numbers count down, and nobody has the lowest.</summary>
    internal const int Nobody = int.MinValue;

    /// <summary>Whoever has logged in here.</summary>
    internal int Account => player?.ID ?? Nobody;

    /// <summary>Ends the connection at once, from any thread.</summary>
    internal void Drop()
    {
        // What waits here is left undone. The game asks for it again.
        isClosing = true;
        socket.Dispose();
    }

    /// <summary>Where answers and pushes to this client go: <c>Down.SomethingAck.Send(Net, …)</c>.</summary>
    public NetworkDefinition Net { get; }

    /// <param name="number">Its place among all that came on this connection.</param>
    internal void Run(Message message, int number)
    {
        if (isClosing) return;
        var start = Stopwatch.GetTimestamp();
        notes.Truncate(0);
        (request, outcome, isAnswered, noted, lastSync) = (message.Operation, ErrorCode.SUCCEED, false, notes, null);
        if (!Try(() => Handle(message, number)) && !Try(() => Refuse(ErrorCode.ERROR_INTERNAL_FATAL))) Close();
        noted = null;
        Log.Write($"{request.Number} {player?.ID} {(int)outcome} {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0.0}");
    }

    /// <summary>Hands to the socket what has been answered.</summary>
    public void Flush() => outbox.Flush(isClosing);

    /// <summary>Ends the connection behind what has been sent.</summary>
    public void Close()
    {
        isClosing = true;
        world.Matches.Queue.Leave(this);
        world.Speak(this);
    }

    /// <summary>A record is about to change: the next sync tells the client how.</summary>
    internal void Changing(CoreObjectProxy record) => mirror.Changing(record);

    internal void Adding(CoreObjectProxy record) => mirror.Adding(record);

    /// <summary>Whom the requests act for, whatever account they name.</summary>
    private Player Me => player ?? throw new InvalidOperationException("nobody has logged in here");

    /// <summary>Unix seconds.</summary>
    private static long Now => Lookups.UnixNow;

    private static AutoGen.GameConfig Rules => KSGameConfigDataCenter.GConfig;

    /// <summary>All that the client does not know yet, for the last field of an answer. It counts as told from now on.</summary>
    private MultiCoreObjectProxySync Sync() => lastSync = player is null ? new() : mirror.Update(player);

    /// <summary>The player's whole state.</summary>
    private MultiCoreObjectProxySync SyncAll()
    {
        mirror.Forget();
        return Sync();
    }

    /// <summary>Sends the request's own answer with this code, and nothing in its other fields but the sync that is due.</summary>
    private void Refuse(ErrorCode code)
    {
        outcome = code;
        if (Answers.To(request!) is not { } answer) return;
        if (code != ErrorCode.SUCCEED && !Answers.HasCode(answer)) Close();
        else answer.SendBlank(
            Net, code, Answers.Shared(request!), new QXNetQueryUnfinishedGameAck { ResponseCode = code },
            answer.Fields.Contains(Codec<MultiCoreObjectProxySync>.Wire) ? Sync() : ErrorCode.SUCCEED);
    }

    private static NetworkDefinition Methods(PackAction send, Session? self)
    {
        var net = new NetworkDefinition(send) { NeedsNoMethod = static operation => Answers.Later(operation) is not null };
        net.Receive([typeof(Up), typeof(Battle.BattleUp)], self, typeof(Session));
        return net;
    }

    private void Handle(Message message, int number)
    {
        if (player is null && !Answers.IsForStrangers(request!))
        {
            Refuse(ErrorCode.ERROR_UNAUTHORIZED);
            return;
        }
        if (player is not null)
        {
            Upkeep.Run(player, world, Now);
            world.Changes.Keep();
            if (TryRepeat(message, number)) return;
        }
        Answer(message);
        Remember(number);
    }

    private void Answer(Message message)
    {
        message.Run();
        if (isAnswered || isClosing || Answers.To(request!) is not { } answer || Answers.MayWait(answer)) return;
        if (Answers.Later(request!) is not { } code) throw new InvalidOperationException($"{request} was not answered");
        Refuse(code);
    }

    /// <summary>Keeps what an action has changed, or nothing of it.</summary>
    private bool Try(Action action)
    {
        var sent = outbox.Length;
        try
        {
            action();
            world.Changes.Keep();
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            world.Changes.Undo();
            outbox.Truncate(sent);
            mirror.Forget();
            return false;
        }
    }

    private bool Send(ReadOnlySpan<byte> frame)
    {
        var number = BinaryPrimitives.ReadInt16LittleEndian(frame[2..]);
        var isAnswer = request is not null && Answers.Ends(request, number);
        isAnswered |= isAnswer;
        outbox.Add(frame);
        Note(frame);
        world.Speak(this);
        return true;
    }

    private void Leave()
    {
        world.Visitors.Remove(this);
        isClosing = true;
        Release();
    }
}
