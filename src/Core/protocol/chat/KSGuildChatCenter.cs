/*
 * Turns guild chat records into compact JSON texts and back again, and also writes the banners
 * shown to one player. Each text is built through Write, which puts the braces around whatever
 * members a callback adds, and the kind of record decides which members follow. ToStructure goes
 * the other way: Read picks a reader by the type number, and a text that breaks the format fails
 * the whole list. SaidIn is the lenient reader, which answers null instead of throwing. Writers
 * and readers share the JKEY names, so a member added on one side needs its counterpart on the
 * other.
 */
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using AutoGen;

namespace Quorvex;

/// <summary>The only place that knows how messages of a guild's chat are written: each one is a short JSON text.</summary>
public static partial class KSGuildChatCenter
{
    /// <summary>
    /// These names are the format itself: a text written under an old name can no longer be read
    /// once the name changes.
    /// </summary>
    private const string JKEY_TYPE = "T", JKEY_DATE = "D", JKEY_SUBTYPE = "ST", JKEY_SUBDATE = "SD";
    private const string JKEY_ACCID = "A", JKEY_NAME = "N", JKEY_ROLE = "RO", JKEY_MSG = "M";
    /// <summary>
    /// "A" is also JKEY_ACCID. The two do not meet, because system messages and banners write
    /// arguments and no account, and the other kinds write no arguments.
    /// </summary>
    private const string JKEY_STRINGID = "S", JKEY_ARGS = "A";
    private const string JKEY_CARDID = "C", JKEY_NUMBER = "NB", JKEY_NUMBER_MAX = "NM", JKEY_RECORD = "RD";
    private const string JKEY_ROOMID = "RI", JKEY_MATCHID = "MI", JKEY_GAMETYPE = "GT", JKEY_MEMBER = "MB";
    private const string JKEY_RACE = "RE", JKEY_CARDIDS = "CS";
    private const string JKEY_GUILD_NAME = "GN", JKEY_GUILD_ICON = "GI", JKEY_GUILD_ICONBG = "GB";

    // Chat is full of letters that the usual escaping would make six times as long.
    private static readonly JsonWriterOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>What the player says, as it goes to the server. That one adds the date.</summary>
    public static string ToJsonString(string msg) => Write(json =>
    {
        // Needs a logged-in account, since number, name and role are taken from it and not from
        // the caller.
        var account = Lookups.Account ?? throw new InvalidOperationException("nobody has logged in who could say something");
        // Without a date this text is not yet a full message: ToStructure would refuse it, because
        // Read demands JKEY_DATE.
        json.WriteNumber(JKEY_TYPE, (int)EGuildChatType.Message);
        WriteSaid(json, account.ID.ID, account.PlayerName, msg, (int)account.GuildIdentity);
    });

    /// <summary>A message with everything that belongs to it.</summary>
    public static string ToJsonString(CGuildChatBase chat) => Write(json =>
    {
        json.WriteNumber(JKEY_TYPE, (int)chat.Type);
        json.WriteNumber(JKEY_DATE, Seconds(chat.Date));
        // CGuildShare derives from CGuildLive and so lands in the last case, where WriteMatch adds
        // what only a share has. A record that fits no case gets just its type and date.
        switch (chat)
        {
            case CGuildSystem told: WriteSystem(json, told); break;
            case CGuildChatMsg said: WriteSaid(json, said.AccID, said.Name, said.Msg, said.Identity); break;
            case CGuildChatDonate asked: WriteDonate(json, asked); break;
            case CGuildRequest request: WritePlayer(json, request.AccID, request.Name); break;
            case CGuildMatchInvite room: WriteRoom(json, room); break;
            case CGuildLive match: WriteMatch(json, match); break;
        }
    });

    /// <summary>What the server shows at once to one player, wherever he is.</summary>
    public static string ToBanner(EInGameMsgType type, int text, IEnumerable<string> args) => Write(json =>
    {
        // "T" holds an EInGameMsgType here, not an EGuildChatType, so a banner must not be given
        // to ToStructure, which would take the number for a kind of chat.
        json.WriteNumber(JKEY_TYPE, (int)type);
        json.WriteNumber(JKEY_STRINGID, text);
        WriteArgs(json, args);
    });

    /// <summary>The words in what a player says; none where there are none. Who says them and when is not for him to tell.</summary>
    public static string? SaidIn(string json)
    {
        // {"T":1,"M":"hi"} gives hi, while {"M":5} gives null because the value is no text. Broken
        // JSON ends in null as well.
        try
        {
            using var parsed = JsonDocument.Parse(json);
            return parsed.RootElement.Member(JKEY_MSG) is { ValueKind: JsonValueKind.String } msg ? msg.GetString() : null;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    /// <summary>The messages of known kinds, in their order.</summary>
    /// <exception cref="FormatException">One of the texts is none. Then there is no list at all.</exception>
    public static List<CGuildChatBase> ToStructure(IEnumerable<string> msg)
    {
        var chats = new List<CGuildChatBase>();
        foreach (var text in msg)
        {
            try
            {
                // The document is disposed at the end of each round, so the readers must copy
                // numbers and strings out and keep no JsonElement in a record.
                using var json = JsonDocument.Parse(text);
                // Null means a type number without a reader, such as 7 for LatestNews. Such a text
                // is skipped, whereas one without any type throws.
                if (Read(json.RootElement) is { } chat) chats.Add(chat);
            }
            catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or ArgumentException)
            {
                // Broken JSON, a missing member, a value of the wrong kind and a null text all
                // arrive as this one exception, with the cause kept inside.
                throw new FormatException($"no chat message: {error.Message}", error);
            }
        }
        return chats;
    }

    private static string Write(Action<Utf8JsonWriter> members)
    {
        using var bytes = new MemoryStream();
        // The writer buffers and hands its last bytes to the stream when disposed, so this block
        // must close before the bytes are read below.
        using (var json = new Utf8JsonWriter(bytes, Plain))
        {
            json.WriteStartObject();
            members(json);
            json.WriteEndObject();
        }
        // GetBuffer returns the whole inner array, which can be longer than what was written;
        // Length cuts off the unused tail.
        return Encoding.UTF8.GetString(bytes.GetBuffer(), 0, (int)bytes.Length);
    }

    /// <summary>
    /// Fractions are dropped: 1970-01-02 00:00:01.9 gives 86401. Subtraction ignores the DateTime's
    /// Kind, so the date must be in UTC already. An int of seconds reaches to January 2038.
    /// </summary>
    private static int Seconds(DateTime date) => (int)(date - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>
    /// A missing name is written as an empty text, because the reading side refuses a JSON null.
    /// </summary>
    private static void WritePlayer(Utf8JsonWriter json, int account, string? name)
    {
        json.WriteNumber(JKEY_ACCID, account);
        json.WriteString(JKEY_NAME, name ?? "");
    }

    private static void WriteSaid(Utf8JsonWriter json, int account, string? name, string? msg, int role)
    {
        WritePlayer(json, account, name);
        json.WriteString(JKEY_MSG, msg ?? "");
        json.WriteNumber(JKEY_ROLE, role);
    }

    private static void WriteSystem(Utf8JsonWriter json, CGuildSystem told)
    {
        json.WriteNumber(JKEY_SUBTYPE, (int)told.SubType);
        json.WriteNumber(JKEY_STRINGID, told.StringID);
        WriteArgs(json, told.Args ?? []);
    }

    /// <summary>
    /// The array is written even when it is empty. Banners and system messages share this form.
    /// </summary>
    private static void WriteArgs(Utf8JsonWriter json, IEnumerable<string> args)
    {
        json.WriteStartArray(JKEY_ARGS);
        foreach (var arg in args)
            json.WriteStringValue(arg);
        json.WriteEndArray();
    }

    private static void WriteDonate(Utf8JsonWriter json, CGuildChatDonate asked)
    {
        WritePlayer(json, asked.AccID, asked.Name);
        json.WriteNumber(JKEY_CARDID, asked.CardID);
        json.WriteNumber(JKEY_NUMBER, asked.Number);
        json.WriteNumber(JKEY_NUMBER_MAX, asked.NumberMax);
        // JSON names are texts, so the donor's account number becomes the name: {"42":3} says that
        // account 42 gave 3.
        json.WriteStartObject(JKEY_RECORD);
        foreach (var (donor, count) in asked.Record ?? [])
            json.WriteNumber(Key(donor), count);
        json.WriteEndObject();
    }

    private static void WriteRoom(Utf8JsonWriter json, CGuildMatchInvite room)
    {
        json.WriteNumber(JKEY_ROOMID, room.RoomID);
        json.WriteNumber(JKEY_GAMETYPE, (int)room.GameType);
        json.WriteStartObject(JKEY_MEMBER);
        foreach (var (account, member) in room.MemberInfo ?? [])
        {
            json.WriteStartObject(Key(account));
            json.WriteString(JKEY_NAME, member.Name ?? "");
            // Cards decides whether race and cards are written, but ReadRoom goes by the game type
            // and demands both for NormalGame2v2. In such a room Cards must therefore be set for
            // each member; an empty list will do.
            if (member.Cards is not null)
            {
                json.WriteNumber(JKEY_RACE, member.Race);
                json.WriteStartArray(JKEY_CARDIDS);
                foreach (var card in member.Cards)
                    json.WriteNumberValue(card);
                json.WriteEndArray();
            }
            json.WriteEndObject();
        }
        json.WriteEndObject();
    }

    private static void WriteMatch(Utf8JsonWriter json, CGuildLive match)
    {
        json.WriteNumber(JKEY_MATCHID, match.MatchID);
        json.WriteNumber(JKEY_GAMETYPE, (int)match.GameType);
        json.WriteNumber(JKEY_SUBDATE, Seconds(match.SubDate));
        if (match is CGuildShare share)
        {
            json.WriteNumber(JKEY_SUBTYPE, (int)share.SubType);
            // Only a Review names the one who shows the match. ReadShare makes the same test, so
            // the two must change together.
            if (share.SubType == EGuildShareType.Review) WritePlayer(json, share.AccID, share.Name);
        }
        // Members are an array of sides here, each an array of players with the account inside
        // under "A". In a room they are one object with accounts as names.
        json.WriteStartArray(JKEY_MEMBER);
        foreach (var side in match.MemberInfo ?? [])
        {
            json.WriteStartArray();
            foreach (var (account, player) in side)
            {
                json.WriteStartObject();
                WritePlayer(json, account, player.PlayerName);
                json.WriteString(JKEY_GUILD_NAME, player.GuildName ?? "");
                json.WriteString(JKEY_GUILD_ICON, player.GuildIcon ?? "");
                json.WriteString(JKEY_GUILD_ICONBG, player.GuildIconBG ?? "");
                json.WriteEndObject();
            }
            json.WriteEndArray();
        }
        json.WriteEndArray();
    }

    /// <summary>
    /// The invariant culture keeps the text the same on every machine, whatever its regional
    /// settings, so that Number can read it back.
    /// </summary>
    private static string Key(int number) => number.ToString(CultureInfo.InvariantCulture);

    private static CGuildChatBase? Read(JsonElement json)
    {
        CGuildChatBase? chat = (EGuildChatType)Int(json, JKEY_TYPE) switch
        {
            EGuildChatType.System => ReadSystem(json),
            EGuildChatType.Message => new CGuildChatMsg { AccID = Int(json, JKEY_ACCID), Name = Text(json, JKEY_NAME), Msg = Text(json, JKEY_MSG), Identity = Int(json, JKEY_ROLE) },
            EGuildChatType.Donate => ReadDonate(json),
            EGuildChatType.Request => new CGuildRequest { AccID = Int(json, JKEY_ACCID), Name = Text(json, JKEY_NAME) },
            EGuildChatType.Match => ReadRoom(json),
            EGuildChatType.Live => ReadMatch(json, new CGuildLive()),
            EGuildChatType.Share => ReadShare(json),
            _ => null,
        };
        // When chat is null the right side is not evaluated either, so a text of unknown kind is
        // skipped even if it has no date.
        chat?.Date = Date(json, JKEY_DATE);
        return chat;
    }

    /// <summary>
    /// Arguments may be missing and then become an empty list, but an argument that is no text
    /// throws.
    /// </summary>
    private static CGuildSystem ReadSystem(JsonElement json) => new()
    {
        SubType = (EGuildSystemType)Int(json, JKEY_SUBTYPE),
        StringID = Int(json, JKEY_STRINGID),
        Args = json.Member(JKEY_ARGS) is { } args ? [.. args.EnumerateArray().Select(Text)] : [],
    };

    private static CGuildChatDonate ReadDonate(JsonElement json)
    {
        var donors = new Dictionary<int, int>();
        if (json.Member(JKEY_RECORD) is { } record)
            foreach (var donor in record.EnumerateObject())
                donors[Number(donor.Name)] = Int(donor.Value);
        return new()
        {
            AccID = Int(json, JKEY_ACCID),
            Name = Text(json, JKEY_NAME),
            CardID = Int(json, JKEY_CARDID),
            Number = Int(json, JKEY_NUMBER),
            NumberMax = Int(json, JKEY_NUMBER_MAX),
            Record = donors,
        };
    }

    private static CGuildMatchInvite ReadRoom(JsonElement json)
    {
        var room = new CGuildMatchInvite { RoomID = Int(json, JKEY_ROOMID), GameType = (EGameType)Int(json, JKEY_GAMETYPE), MemberInfo = [] };
        if (json.Member(JKEY_MEMBER) is { } members)
            foreach (var member in members.EnumerateObject())
            {
                var info = new CGuildMatchInviteInfo { Name = Text(member.Value, JKEY_NAME) };
                // Both members are required for this game type, and a missing one fails the whole
                // list. For other types Race stays 0 and Cards null, even if the text holds them.
                if (room.GameType == EGameType.NormalGame2v2)
                    (info.Race, info.Cards) = (Int(member.Value, JKEY_RACE), [.. member.Value.GetProperty(JKEY_CARDIDS).EnumerateArray().Select(Int)]);
                room.MemberInfo[Number(member.Name)] = info;
            }
        return room;
    }

    private static CGuildShare ReadShare(JsonElement json)
    {
        // SubType is set before the common members are read, and ReadMatch returns the same object
        // as a CGuildShare. For OffLive, AccID stays 0 and Name null.
        var share = ReadMatch(json, new CGuildShare { SubType = (EGuildShareType)Int(json, JKEY_SUBTYPE) });
        if (share.SubType == EGuildShareType.Review) (share.AccID, share.Name) = (Int(json, JKEY_ACCID), Text(json, JKEY_NAME));
        return share;
    }

    /// <summary>
    /// Fills the record that the caller made and returns it under its own type, so live matches and
    /// shares use one reader. Without members the list of sides is empty, not null.
    /// </summary>
    private static T ReadMatch<T>(JsonElement json, T match) where T : CGuildLive
    {
        match.MatchID = Int(json, JKEY_MATCHID);
        match.GameType = (EGameType)Int(json, JKEY_GAMETYPE);
        match.SubDate = Date(json, JKEY_SUBDATE);
        match.MemberInfo = json.Member(JKEY_MEMBER) is { } sides ? [.. sides.EnumerateArray().Select(ReadSide)] : [];
        return match;
    }

    /// <summary>
    /// Keyed by account, so a player listed twice on one side appears once, with the later entry.
    /// </summary>
    private static Dictionary<int, CGuildLiveAndShareInfo> ReadSide(JsonElement players)
    {
        var side = new Dictionary<int, CGuildLiveAndShareInfo>();
        foreach (var player in players.EnumerateArray())
            side[Int(player, JKEY_ACCID)] = new()
            {
                PlayerName = Text(player, JKEY_NAME),
                GuildName = Text(player, JKEY_GUILD_NAME),
                GuildIcon = Text(player, JKEY_GUILD_ICON),
                GuildIconBG = Text(player, JKEY_GUILD_ICONBG),
            };
        return side;
    }

    /// <summary>
    /// Undoes Seconds to the whole second. The result is in UTC, as UnixEpoch is.
    /// </summary>
    private static DateTime Date(JsonElement json, string name) => DateTime.UnixEpoch.AddSeconds(Int(json, name));
    /// <summary>
    /// GetProperty throws when the name is missing, which makes each member read by name a required
    /// one. Optional members go through Member instead.
    /// </summary>
    private static int Int(JsonElement json, string name) => Int(json.GetProperty(name));
    private static string Text(JsonElement json, string name) => Text(json.GetProperty(name));

    /// <summary>
    /// Throws InvalidOperationException because ToStructure catches that type and turns it into its
    /// FormatException. The same holds for Text and Number below.
    /// </summary>
    private static int Int(JsonElement value) =>
        value.TryNumber(out var number) ? number : throw new InvalidOperationException($"{value} is no whole number");

    /// <summary>
    /// A JSON null is not of kind String and throws here, so the records read never get a null text
    /// from a member that was present.
    /// </summary>
    private static string Text(JsonElement value) =>
        value.ValueKind == JsonValueKind.String ? value.GetString()! : throw new InvalidOperationException($"{value} is no text");

    /// <summary>
    /// Reads account numbers that stand as member names, the counterpart of Key.
    /// </summary>
    private static int Number(string text) =>
        RecordTexts.TryNumber(text, out var number) ? number : throw new InvalidOperationException($"{text} is no account");
}
