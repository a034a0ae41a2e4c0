namespace Quorvex;

// What stands in a guild's chat: one class for each kind of message.
public static partial class KSGuildChatCenter
{
    /// <summary>The last one never travels: the client marks with it where the news begin.</summary>
    public enum EGuildChatType { System, Message, Donate, Request, Match, Live, Share, LatestNews }

    /// <summary>How a system message is coloured.</summary>
    public enum EGuildSystemType { Type1, Type2 }

    /// <summary>A match that has just ended, or one that somebody shows to the others.</summary>
    public enum EGuildShareType { OffLive, Review }

    /// <summary>Kind and second tell a message from all others of its guild.</summary>
    public class CGuildChatBase(EGuildChatType type)
    {
        public EGuildChatType Type => type;
        public DateTime Date { get; set; }
    }

    public sealed class CGuildSystem() : CGuildChatBase(EGuildChatType.System)
    {
        public EGuildSystemType SubType { get; set; }
        public int StringID { get; set; }
        public List<string>? Args { get; set; }
    }

    public sealed class CGuildChatMsg() : CGuildChatBase(EGuildChatType.Message)
    {
        public int AccID { get; set; }
        public string? Name { get; set; }
        public string? Msg { get; set; }
        public int Identity { get; set; }
    }

    /// <summary>Somebody asks for copies of a card.</summary>
    public sealed class CGuildChatDonate() : CGuildChatBase(EGuildChatType.Donate)
    {
        public int AccID { get; set; }
        public string? Name { get; set; }
        public int CardID { get; set; }
        public int Number { get; set; }
        public int NumberMax { get; set; }

        /// <summary>How many each member gave.</summary>
        public Dictionary<int, int>? Record { get; set; }
    }

    /// <summary>Somebody wishes to join.</summary>
    public sealed class CGuildRequest() : CGuildChatBase(EGuildChatType.Request)
    {
        public int AccID { get; set; }
        public string? Name { get; set; }
    }

    /// <summary>An open room for a friendly match. It has the number of its host's account.</summary>
    public sealed class CGuildMatchInvite() : CGuildChatBase(EGuildChatType.Match)
    {
        public int RoomID { get; set; }
        public AutoGen.EGameType GameType { get; set; }
        public Dictionary<int, CGuildMatchInviteInfo>? MemberInfo { get; set; }
    }

    /// <summary>Race and cards are there only where the others play on the same side.</summary>
    public sealed class CGuildMatchInviteInfo
    {
        public string? Name { get; set; }
        public int Race { get; set; }
        public List<int>? Cards { get; set; }
    }

    /// <summary>A member's match under way. The date of its start comes second.</summary>
    public class CGuildLive : CGuildChatBase
    {
        public CGuildLive() : this(EGuildChatType.Live) { }

        private protected CGuildLive(EGuildChatType type) : base(type) { }

        public int MatchID { get; set; }
        public AutoGen.EGameType GameType { get; set; }
        public DateTime SubDate { get; set; }

        /// <summary>The players of each side.</summary>
        public List<Dictionary<int, CGuildLiveAndShareInfo>>? MemberInfo { get; set; }
    }

    /// <summary>A match that is over.</summary>
    public sealed class CGuildShare() : CGuildLive(EGuildChatType.Share)
    {
        public int AccID { get; set; }
        public string? Name { get; set; }
        public EGuildShareType SubType { get; set; }
    }

    public sealed class CGuildLiveAndShareInfo
    {
        public string? PlayerName { get; set; }
        public string? GuildName { get; set; }
        public string? GuildIcon { get; set; }
        public string? GuildIconBG { get; set; }
    }
}
