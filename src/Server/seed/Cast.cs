using AutoGen;

namespace Quorvex.Server;

/// <summary>The simulated players. They fill seats for which nobody is there.</summary>
public sealed class Cast
{
    private const int Choice = 8;

    private readonly World world;
    private readonly List<Player> players;

    internal Cast(World world)
    {
        this.world = world;
        // In the order in which they were made, on which leagues and first battles rely.
        players = [.. world.Names.Starting(Names.Cast, "").Select(name => world.Find(name.Account)).OfType<Player>().OrderByDescending(static player => player.ID)];
        players.ForEach(static player => player.IsSimulated = true);
    }

    /// <summary>Calls them to life in a new world.</summary>
    internal void Begin()
    {
        if (players.Count == 0) world.Do(Make);
        world.Do(() =>
        {
            players.ForEach(Learn);
            Past.Furnish(world, players);
        });
    }

    internal IReadOnlyList<Player> Players => players;

    public bool Has(int account) => world.Find(account) is { IsSimulated: true };

    /// <summary>One of those who are nearest to that many trophies.</summary>
    internal Player Near(int trophy, IReadOnlyCollection<Player> taken)
    {
        var nearest = players.Except(taken).OrderBy(player => Math.Abs(player.Account.Trophy - trophy)).Take(Choice).ToArray();
        return nearest[Random.Shared.Next(nearest.Length)];
    }

    private void Make()
    {
        var names = ReadNames();
        var luck = new KSRandom(world.Seed);
        var now = Lookups.UnixNow;
        var arenas = KSArenaConfigDataCenter.Arenas.Where(arena => arena.ResetTrophy < 0).ToArray();
        for (var i = 0; i < names.Length; i++)
        {
            var at = i * arenas.Length / names.Length;
            var end = at + 1 < arenas.Length ? arenas[at + 1].Trophy : arenas[at].Trophy + 400;
            var player = Make(arenas[at], luck.Range(arenas[at].Trophy, end), now, luck);
            player.Account.PlayerName = names[i];
            world.Changes.Set(new(Names.Cast, names[i], player.ID));
            player.IsSimulated = true;
            players.Add(player);
        }
    }

    private static string[] ReadNames()
    {
        using var names = new StreamReader(typeof(Cast).Assembly.GetManifestResourceStream("names.txt")!);
        return names.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>The first arenas are reached within days, when most cards are as they came.</summary>
    private static int Progress(int arena) => arena * (arena + 4) / 14;

    /// <summary>Somebody who has reached an arena, with the cards and levels that one has there.</summary>
    private Player Make(ArenaConfig arena, int trophy, long now, KSRandom luck)
    {
        var player = NewAccount.Make(world, now);
        var account = player.Account;
        account.Trophy = account.HighestTrophy = trophy;
        account.Level = 1 + Progress(arena.Arena);
        account.Deck = luck.Next(account.DeckList!.Length);
        Learn(player);
        return player;
    }

    /// <summary>Brings him all cards that one finds up to his arena, also those that are newer than the world, and a deck of any of them.</summary>
    private void Learn(Player player)
    {
        var (account, luck) = (player.Account, new KSRandom(player.ID));
        var arena = KSArenaConfigDataCenter.GetArena(account.Trophy);
        // Newcomers meet newcomers.
        if (arena == 0) return;
        var known = player.Cards.Select(static card => card.Template).ToHashSet();
        var missing = KSArenaConfigDataCenter.GetAllCardsFull().Where(entry => entry.Arena.Arena <= arena && !known.Contains(entry.Card.ID)).ToList();
        if (missing.Count == 0) return;
        var rewards = new Rewards(world, player);
        missing.ForEach(entry => rewards.Give(entry.Card, 0));
        foreach (var card in player.Cards)
            if (Card.Resolve(card.Template) is { } kind)
                card.Lv = Math.Max(card.Lv, Math.Clamp(1 + Progress(arena) + luck.Range(0, 2) - (kind.Rarity * 2), 1, kind.MaxLV));
        var deck = (CardDeck)player.Records[account.DeckList![account.Deck]];
        var cards = player.Cards.Where(card => NewAccount.Fits(card, (KSGlobalEnum.RACE_TYPE)deck.Race)).Select(card => card.ID).ToList();
        while (cards.Count > KSGlobalDefine.MAX_DECK_CARDS)
            cards.RemoveAt(luck.Next(cards.Count));
        deck.CardList = [.. cards];
    }
}
