using AutoGen;
using Quorvex.Battle;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Server;

/// <summary>Battles of members in the guild's chat: while they run, for a while afterwards, and those that somebody shows.</summary>
internal sealed class GuildMatches(World world, Guild guild)
{
    private readonly GuildTalk talk = new(world, guild);

    /// <summary>Tells the guilds of all who play. Those without people have nobody who would read it.</summary>
    public static void Tell(World world, AutoGen.GameRecord record, Action<GuildMatches> tell)
    {
        var players = Battle.GameRecord.Read(record).Players.Players.Select(player => world.Find(player.AccID)).OfType<Player>();
        foreach (var guild in players.Select(player => Guilds.Of(player.Account)).OfType<Guild>().Distinct())
            if (world.Guilds.HasPeople(guild)) tell(new(world, guild));
    }

    /// <summary>Whether a chat still shows the match.</summary>
    public static bool Name(World world, AutoGen.GameRecord record) => world.AllGuilds.Any(guild =>
        new GuildTalk(world, guild) is var talk && (talk.All<CGuildShare>().Exists(share => share.MatchID == record.SerialNumber)
            || talk.All<CGuildLive>().Exists(live => live.MatchID == record.SerialNumber)));

    public void Begin(AutoGen.GameRecord record) => talk.Add(Fill(new CGuildLive(), record));

    /// <summary>The battle is over.</summary>
    public void End(AutoGen.GameRecord record)
    {
        foreach (var live in talk.All<CGuildLive>().Where(live => live.MatchID == record.SerialNumber))
            talk.Remove(live);
        talk.Add(Fill(new CGuildShare { SubType = EGuildShareType.OffLive }, record));
    }

    public bool TryShare(AutoGen.GameRecord record, Player by)
    {
        var shared = talk.All<CGuildShare>();
        if (shared.Exists(share => share.MatchID == record.SerialNumber && share.SubType == EGuildShareType.Review)) return false;
        talk.Add(Fill(new CGuildShare { SubType = EGuildShareType.Review, AccID = by.ID, Name = by.Account.PlayerName }, record));
        foreach (var old in shared.Where(share => share.SubType == EGuildShareType.Review).SkipLast(KSGameConfigDataCenter.GConfig.GuildShareKeepCount - 1))
            talk.Remove(old);
        return true;
    }

    /// <summary>What has just ended is not news for long, and a battle that could not go on is none.</summary>
    public void Refresh(long now)
    {
        foreach (var gone in talk.All<CGuildLive>().Where(live => world.Matches.Find(live.MatchID) is null))
            talk.Remove(gone);
        var since = DateTime.UnixEpoch.AddSeconds(now - KSGameConfigDataCenter.GConfig.GuildLiveDueDateSecs);
        foreach (var ended in talk.All<CGuildShare>().Where(share => share.SubType == EGuildShareType.OffLive && share.Date < since))
            talk.Remove(ended);
    }

    private static T Fill<T>(T text, AutoGen.GameRecord record) where T : CGuildLive
    {
        (text.MatchID, text.GameType) = (record.SerialNumber, (EGameType)record.GameType);
        text.SubDate = DateTime.UnixEpoch.AddSeconds(record.StartTime);
        var players = Battle.GameRecord.Read(record).Players.Players;
        text.MemberInfo = [SideOf(0), SideOf(1)];
        return text;

        Dictionary<int, CGuildLiveAndShareInfo> SideOf(int side) =>
            players.Where((_, seat) => (seat & 1) == side).ToDictionary(player => player.AccID, Describe);
    }

    private static CGuildLiveAndShareInfo Describe(QXNetPlayerData player) => new()
    {
        PlayerName = player.Name,
        GuildName = player.GuildName,
        GuildIcon = player.GuildIcon,
        GuildIconBG = player.GuildIconBackground,
    };
}
