namespace Quorvex.Server;

/// <summary>Finds accounts, their records and their sessions. All of it is in memory; <see cref="Changes"/> keeps the disk alike.</summary>
public sealed class World
{
    /// <summary>Numbers of players' records count down from here and are unique over all accounts.</summary>
    private const int FirstNumber = -1001;

    private static readonly CoreObjectProxyManager Store = CoreObjectProxyManager.Instance;

    private readonly Dictionary<int, Player> players = [];
    private readonly Dictionary<CoreObjectProxy, Player> owners = [];
    private readonly HashSet<Session> speaking = [];
    private readonly List<Action> answers = [];
    private int lastNumber = FirstNumber + 1;

    public World(Storage storage, Inbox inbox, int seed, int pace = 1)
    {
        Seed = seed;
        Changes = new(this, storage);
        Names = new(storage.Names());
        foreach (var (account, id, fields) in storage.Records())
            Restore(PlayerOf(account), id, fields);
        Idlers = new(this);
        Cast = new(this);
        Guilds = new(this);
        GiftCodes = new(this);
        Boards = new(this);
        Matches = new(this, storage, inbox, pace);
    }

    public Ports Ports { get; set; } = new();
    public int Seed { get; }
    public Changes Changes { get; }
    public Names Names { get; }
    public Visitors Visitors { get; } = new();
    public Idlers Idlers { get; }
    public Cast Cast { get; }
    public Guilds Guilds { get; }
    public MatchHost Matches { get; }
    public GiftCodes GiftCodes { get; }
    public Boards Boards { get; }

    /// <summary>Has the records that belong to nobody alone, such as matches.</summary>
    public Player Common => PlayerOf(0);

    public Player? Find(int account) => players.GetValueOrDefault(account) is { IsPlayer: true } player ? player : null;

    public AutoGen.Guild? FindGuild(int number) => players.GetValueOrDefault(number)?.Guild;

    public IEnumerable<AutoGen.Guild> AllGuilds => players.Values.Select(owner => owner.Guild).OfType<AutoGen.Guild>();

    /// <summary>Everybody who has an account.</summary>
    public IEnumerable<Player> Players => players.Values.Where(static player => player.IsPlayer);

    public Player OwnerOf(CoreObjectProxy record) =>
        owners.GetValueOrDefault(record) ?? throw new InvalidOperationException($"{record.ID} belongs to nobody");

    /// <summary>A new player without anything but an account.</summary>
    public Player NewPlayer() => NewOwner<AutoGen.Account>();

    /// <summary>A new guild without members.</summary>
    public AutoGen.Guild NewGuild() => NewOwner<AutoGen.Guild>().Guild!;

    /// <summary>Forgets a player or guild with all that is theirs.</summary>
    internal void Remove(Player player)
    {
        foreach (var record in player.Records.Values.ToArray())
            Changes.Remove(record);
        Names.Of(player.ID).ForEach(Changes.Remove);
        players.Remove(player.ID);
        Changes.Undoing(() => players.Add(player.ID, player));
    }

    public int NextNumber() => lastNumber - 1;

    /// <summary>Runs what no request has asked for. What fails in the middle is undone; then it gives false.</summary>
    internal bool Do(Action work)
    {
        try
        {
            work();
            Changes.Keep();
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            Changes.Undo();
            return false;
        }
    }

    /// <summary>Has its answers sent after the next commit.</summary>
    public void Speak(Session session) => speaking.Add(session);

    /// <summary>Runs this after the next commit.</summary>
    internal void AfterCommit(Action answer) => answers.Add(answer);

    /// <summary>Sends what the requests since the last call have answered.</summary>
    public void Flush()
    {
        foreach (var session in speaking)
            session.Flush();
        speaking.Clear();
        answers.ForEach(static answer => answer());
        answers.Clear();
    }

    internal CoreObjectProxy Create(Player owner, CoreID id)
    {
        var record = New(id);
        Adopt(owner, record);
        return record;
    }

    internal void Adopt(Player owner, CoreObjectProxy record)
    {
        lastNumber = Math.Min(lastNumber, record.ID.ID);
        owner.Records.Add(record.ID, record);
        owners.Add(record, owner);
        record.Changing = Changes.Changing;
        Store.sync(new() { { record.ID, record } });
    }

    internal void Forget(Player owner, CoreObjectProxy record)
    {
        owner.Records.Remove(record.ID);
        owners.Remove(record);
        Store.remove(record.ID);
    }

    private Player NewOwner<T>() where T : CoreObjectProxy, IRecord
    {
        var owner = PlayerOf(lastNumber - 1);
        Changes.Undoing(() => players.Remove(owner.ID));
        Changes.Add<T>(owner);
        return owner;
    }

    private Player PlayerOf(int account)
    {
        if (!players.TryGetValue(account, out var player)) players.Add(account, player = new(account));
        return player;
    }

    /// <summary>Fields that the sheet no longer has are left out: no client could read them.</summary>
    private void Restore(Player owner, CoreID id, List<KeyValuePair<string, CoreValue>> fields)
    {
        var schema = Store.getSchema(id.Category);
        var record = New(id);
        record.setAttributes(fields.Where(field => schema is null || schema.getElement(field.Key) is not null));
        Adopt(owner, record);
    }

    private static CoreObjectProxy New(CoreID id)
    {
        var record = Store.createProxy(id.Category);
        record.ID = id;
        return record;
    }
}
