namespace Quorvex.Server;

/// <summary>All names in memory.</summary>
public sealed class Names
{
    // A suspended account stands there by its own number; only the operators put it there.
    public const string Device = "device", Social = "social", Code = "code", Suspended = "suspended", Transfer = "transfer";
    public const string Order = "order", Paid = "paid", Cast = "cast", Guild = "guild", Brilliant = "brilliant", GiftCode = "gift", Idle = "idle", Guest = "guest", Link = "link";
    public const string TournamentPlayer = "tournament player", TournamentSession = "tournament session", TournamentEntry = "tournament entry";

    private readonly Dictionary<string, Dictionary<string, Name>> known = [];

    public Names(IEnumerable<Name> stored)
    {
        foreach (var name in stored)
            Set(name);
    }

    /// <summary>That of the newest one.</summary>
    internal long LastNumber { get; private set; }

    public Name? Find(string kind, string value) => Of(kind).TryGetValue(value, out var name) ? name : null;

    public List<Name> Starting(string kind, string start) => [.. Of(kind).Values.Where(name => name.Value.StartsWith(start, StringComparison.Ordinal))];

    /// <summary>All that lead to an account.</summary>
    public List<Name> Of(string kind, int account) => [.. Of(kind).Values.Where(name => name.Account == account)];

    public List<Name> Of(int account) => [.. known.Values.SelectMany(static kind => kind.Values).Where(name => name.Account == account)];

    /// <summary>Only <see cref="Changes"/> may call these two: it stores the names, too.</summary>
    internal void Set(Name name)
    {
        Of(name.Kind)[name.Value] = name;
        LastNumber = Math.Max(LastNumber, name.Number);
    }

    internal void Remove(Name name) => Of(name.Kind).Remove(name.Value);

    private Dictionary<string, Name> Of(string kind)
    {
        if (!known.TryGetValue(kind, out var names)) known.Add(kind, names = []);
        return names;
    }
}
