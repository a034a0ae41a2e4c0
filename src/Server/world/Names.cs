namespace Quorvex.Server;

/// <summary>All names in memory.</summary>
public sealed class Names(IEnumerable<Name> stored)
{
    // A suspended account stands there by its own number; only the operators put it there.
    public const string Device = "device", Social = "social", Code = "code", Suspended = "suspended", Transfer = "transfer";
    public const string Order = "order", Paid = "paid", Cast = "cast", Guild = "guild", Brilliant = "brilliant", GiftCode = "gift", Idle = "idle", Link = "link";
    public const string TournamentPlayer = "tournament player", TournamentSession = "tournament session", TournamentEntry = "tournament entry";

    private readonly Dictionary<(string Kind, string Value), Name> known = stored.ToDictionary(name => (name.Kind, name.Value));

    public Name? Find(string kind, string value) => known.TryGetValue((kind, value), out var name) ? name : null;

    public List<Name> Starting(string kind, string start) =>
        [.. known.Values.Where(name => name.Kind == kind && name.Value.StartsWith(start, StringComparison.Ordinal))];

    /// <summary>All that lead to an account.</summary>
    public List<Name> Of(string kind, int account) => [.. known.Values.Where(name => name.Kind == kind && name.Account == account)];

    public List<Name> Of(int account) => [.. known.Values.Where(name => name.Account == account)];

    /// <summary>Only <see cref="Changes"/> may call these two: it stores the names, too.</summary>
    internal void Set(Name name) => known[(name.Kind, name.Value)] = name;
    internal void Remove(Name name) => known.Remove((name.Kind, name.Value));
}
