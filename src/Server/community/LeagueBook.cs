namespace Quorvex.Server;

/// <summary>A league as it is kept: what its host has chosen, and the people in it.</summary>
internal sealed class LeagueBook
{
    public string Title { get; set; } = "";
    public string Description { get; set; } = "";
    public string Password { get; set; } = "";
    public string[] Groups { get; set; } = [];
    public int Host { get; set; }
    public int Scale { get; set; }
    public long Founded { get; set; }
    public long Start { get; set; }

    /// <summary>In seconds.</summary>
    public int Duration { get; set; }

    public Dictionary<int, LeagueEntry> People { get; set; } = [];

    public long End => Start + Duration;
}

/// <summary>Somebody's part in a league. It stays when he has his prize: the places of the others must not move.</summary>
internal sealed class LeagueEntry
{
    public int Group { get; set; }
    public int Score { get; set; }
    public long Joined { get; set; }
    public bool IsPaid { get; set; }
}
