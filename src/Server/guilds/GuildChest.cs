using System.Text.Json;
using AutoGen;

namespace Quorvex.Server;

/// <summary>The chest that a guild fills with crowns while a run is open. At its end everybody who helped gets the level reached.</summary>
internal sealed class GuildChest(World world, Guild guild)
{
    private const int MostCrownsOfMate = 12;

    /// <summary>Opens and closes runs. While nobody was here, the simulated members have gone on to the end.</summary>
    public void Refresh(long now)
    {
        if (guild.ChestDueDate <= now && !guild.ChestFinished && guild.ChestDueDate != 0)
        {
            WinCrowns(now);
            Close();
        }
        if (KSGuildChestDataCenter.GetCurrentRun() is { } run && Seconds(run.End) != guild.ChestDueDate) Open(run.Config, Seconds(run.End));
    }

    public void AddCrowns(int account, int crowns)
    {
        if (crowns > 0 && !guild.ChestFinished && guild.ChestDueDate > Lookups.UnixNow) Add(account, crowns);
    }

    /// <summary>Each simulated member wins a few, spread over the run.</summary>
    public void WinCrowns(long now)
    {
        if (guild.ChestFinished) return;
        var part = KSGuildChestDataCenter.GetCurrentRun() is { } run && Seconds(run.End) == guild.ChestDueDate
            ? (DateTime.UnixEpoch.AddSeconds(now) - run.Start) / (run.End - run.Start) : 1;
        var record = Record;
        foreach (var mate in world.Guilds.Members(guild).Where(static member => member.IsSimulated).ToList())
        {
            var won = (int)(new KSRandom(mate.ID ^ guild.ChestDueDate).Next(MostCrownsOfMate + 1) * part);
            if (won - (record.GetValueOrDefault($"{mate.ID}")?[0] ?? 0) is > 0 and var crowns) Add(mate.ID, crowns);
        }
    }

    /// <summary>A member who leaves loses the run, or he would fill the chests of many guilds. What he has earned comes as mail.</summary>
    public void Leave(Player player)
    {
        Refresh(Lookups.UnixNow);
        MailReward(player);
        var record = Record;
        if (record.Remove($"{player.ID}")) Record = record;
    }

    /// <summary>The chest that waits for a member; it does not wait any longer.</summary>
    public ChestConfig? TakeReward(Player player)
    {
        var record = Record;
        if (record.GetValueOrDefault($"{player.ID}") is not [var crowns, > 0 and var level]
            || KSGuildChestDataCenter.GetRewardChest(LevelOf(level - 1), player.Account.Trophy) is not { } reward) return null;
        record[$"{player.ID}"] = [crowns, 0];
        Record = record;
        return reward;
    }

    private void MailReward(Player player)
    {
        if (TakeReward(player) is { } chest)
            new Mailbox(world, player).Send(EMailType.EMT_ACTIVITY, KSGlobalString.MAIL_GUILD_CHEST, KSGlobalString.MAIL_GUILD_CHEST_TEXT, new() { [$"{chest.ID}"] = 1 });
    }

    /// <summary>The crowns of each member, and the level whose chest waits for him.</summary>
    private Dictionary<string, int[]> Record
    {
        get => guild.ChestRecord.Length == 0 ? [] : JsonSerializer.Deserialize<Dictionary<string, int[]>>(guild.ChestRecord)!;
        set => guild.ChestRecord = JsonSerializer.Serialize(value);
    }

    private CoreID[] Levels => guild.ChestConfig is [var config, ..] ? AutoGen.GuildChest.Resolve(config.ID)?.ReferenceID ?? [] : [];

    private AutoGen.GuildChest? LevelOf(int index) => AutoGen.GuildChest.Resolve(Levels.ElementAtOrDefault(index).ID);

    private void Add(int account, int crowns)
    {
        var record = Record;
        var own = record.GetValueOrDefault($"{account}") ?? [0, 0];
        record[$"{account}"] = [own[0] + crowns, own[1]];
        Record = record;
        Fill(guild.ChestCount + crowns);
    }

    private void Open(AutoGen.GuildChest config, int end)
    {
        // Rewards that nobody has collected yet outlive the run.
        Record = Record.Where(member => member.Value[1] > 0).ToDictionary(member => member.Key, member => new[] { 0, member.Value[1] });
        (guild.ChestConfig, guild.ChestDueDate, guild.ChestFinished) = ([config.ID], end, false);
        (guild.ChestLevel, guild.ChestCount) = (0, 0);
    }

    private void Close()
    {
        guild.ChestFinished = true;
        var isFull = guild.ChestLevel == Levels.Length - 1 && guild.ChestCount == LevelOf(guild.ChestLevel)?.Max;
        var reached = guild.ChestLevel + (isFull ? 1 : 0);
        if (reached == 0) return;
        // One chest can wait here: that of an earlier run makes room.
        foreach (var member in world.Guilds.Members(guild).Where(member => !member.IsSimulated && Record.GetValueOrDefault($"{member.ID}") is [> 0, > 0]).ToList())
            MailReward(member);
        Record = Record.ToDictionary(member => member.Key, member => new[] { member.Value[0], member.Value[0] > 0 ? reached : member.Value[1] });
    }

    /// <summary>The last level stays with all its crowns: clients would take the next one for an empty chest.</summary>
    private void Fill(int crowns)
    {
        var level = guild.ChestLevel;
        for (; level < Levels.Length - 1 && LevelOf(level) is { } step && crowns >= step.Max; level++)
            crowns -= step.Max;
        (guild.ChestLevel, guild.ChestCount) = (level, Math.Min(crowns, LevelOf(level)?.Max ?? 0));
    }

    private static int Seconds(DateTime date) => (int)Math.Min(int.MaxValue, (date - DateTime.UnixEpoch).TotalSeconds);
}
