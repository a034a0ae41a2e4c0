using System.Text.Json;
using AutoGen;

namespace Quorvex.Game;

/// <summary>
/// Shows short news in front of everything, one after the other: what the server tells by itself, and what other parts of the
/// lobby have to tell.
/// </summary>
public sealed class KSInGameMsgCenter : Component
{
    private const string JKEY_TYPE = "T", JKEY_MSG = "M", JKEY_STRINGID = "S", JKEY_ARGS = "A";

    /// <summary>Among the arguments of a gift, the card.</summary>
    private const int CardAt = 1;

    private const int ManyWaiting = 2;

    private readonly Queue<CInGameMsgBase> queue = new();
    [Slot] private ClipPlayer m_Animation;
    [Slot] private Label m_Text;
    [Slot(Optional = true)] private Sound? m_Sound;
    private TaskHandle? routine;

    public class CInGameMsgBase
    {
        public EInGameMsgType Type { get; init; }
    }

    /// <summary>Words of somebody, shown as they are.</summary>
    public sealed class CInGameMsgMsg : CInGameMsgBase
    {
        public string Msg { get; init; } = "";
    }

    /// <summary>A text of the game with names and numbers in it.</summary>
    public class CInGameMsgSystem : CInGameMsgBase
    {
        public int StringID { get; init; }
        public List<string> Args { get; init; } = [];
    }

    public sealed class CInGameMsgDonate : CInGameMsgSystem;

    public sealed class CInGameMsgGuildMatch : CInGameMsgSystem;

    [Only] public static KSInGameMsgCenter? Instance { get; private set; }

    /// <summary>Takes what the server has sent. What cannot be read is told to the log alone.</summary>
    public static void Show(string msg)
    {
        if (Instance is not { } center)
            return;
        try
        {
            using var json = JsonDocument.Parse(msg);
            if (Read(json.RootElement) is not { } news)
                return;
            center._Enqueue(news);
            React(news);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            Log.Error($"[KSInGameMsg::_Show] {error.Message}: {msg[..Math.Min(msg.Length, 100)]}");
        }
    }

    public static void Enqueue(CInGameMsgBase chat) => Instance?._Enqueue(chat);

    /// <summary>The name of a card that a gift names; the argument itself where there is no such card.</summary>
    public static string CardName(string card) =>
        RecordTexts.TryNumber(card, out var number) && number > 0 && Card.Resolve(number) is { Name: [var name, ..] } ? QXLocalization.Get(name.ID) : card;

    private static CInGameMsgBase? Read(JsonElement json)
    {
        var type = (EInGameMsgType)json.GetProperty(JKEY_TYPE).GetInt32();
        if (type == EInGameMsgType.Message)
            return new CInGameMsgMsg { Type = type, Msg = json.GetProperty(JKEY_MSG).GetString()! };
        if (type is < EInGameMsgType.System or > EInGameMsgType.GuildMatch)
            return null;
        var text = json.GetProperty(JKEY_STRINGID).GetInt32();
        List<string> args = json.TryGetProperty(JKEY_ARGS, out var list) ? [.. list.EnumerateArray().Select(static arg => arg.GetString()!)] : [];
        return type switch
        {
            EInGameMsgType.Donate => new CInGameMsgDonate { Type = type, StringID = text, Args = [.. args.Select(static (arg, at) => at == CardAt ? CardName(arg) : arg)] },
            EInGameMsgType.GuildMatch => new CInGameMsgGuildMatch { Type = type, StringID = text, Args = args },
            _ => new CInGameMsgSystem { Type = type, StringID = text, Args = args },
        };
    }

    /// <summary>Some news change what the lobby has to do.</summary>
    private static void React(CInGameMsgBase news)
    {
        switch (news)
        {
            case CInGameMsgDonate: UILobby.Instance?.GuildDonateReceive(); break;
            // Who has come need not be told.
            case CInGameMsgGuildMatch { Args: [var game, ..] args } when RecordTexts.TryNumber(game, out var type):
                _ = RecordTexts.TryNumber(args.ElementAtOrDefault(1), out var account);
                QXClient.MatchInviteInfo.Agree((EGameType)type, account, args.ElementAtOrDefault(2) ?? "");
                break;
            case { Type: EInGameMsgType.AllowJoin } or CInGameMsgSystem { StringID: KSGlobalString.GUILD_TOLD_DISMISSED }: UILobby.Instance?.AllowJoinAck(); break;
        }
    }

    private void _Enqueue(CInGameMsgBase chat)
    {
        queue.Enqueue(chat);
        if (routine is not { IsRunning: true })
            routine = StartTask(CoShowMessage());
    }

    private IEnumerator CoShowMessage()
    {
        while (queue.TryDequeue(out var news))
        {
            m_Text.Text = news switch
            {
                CInGameMsgMsg said => Text.Escape(said.Msg),
                CInGameMsgSystem told => QXLocalization.Get(told.StringID, [.. told.Args.Select(Text.Escape)]),
                _ => "",
            };
            // Many at once shall not take a minute.
            m_Animation.Rate = queue.Count > ManyWaiting ? 2 : 1;
            m_Animation.Node.Active = true;
            KSAudioManager.Instance?.PlaySound(m_Sound);
            do
                yield return null;
            while (m_Animation.IsPlaying());
            m_Animation.Node.Active = false;
        }
    }
}
