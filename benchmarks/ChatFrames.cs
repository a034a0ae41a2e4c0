using System.Diagnostics;
using Quorvex.Game;
using Raylib_cs;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Benchmarks;

/// <summary>
/// Scrolls a guild's chat of a thousand messages from end to end in 8 seconds, prints what a frame costs, and saves a picture.
/// Usage: benchmarks chat [picture]
/// </summary>
internal static class ChatFrames
{
    private const int Messages = 1000, Frames = 8 * 60;

    public static void Run(string[] args)
    {
        var picture = args.ElementAtOrDefault(0) ?? "artifacts/pictures/chat.png";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(picture))!);
        Assets.Use(typeof(Gallery).Assembly);
        using var engine = Engine.Open(new() { Title = "Chat", Platform = new() { Profile = "benchmark" } });
        Gallery.Show();
        var lobby = AssetBundleLoader.LoadAsset<Node>("resource/mod", "LOBBY")!;
        var chat = lobby.GetBelow<UIGuildChat>(inactive: true)!.Instantiate(Scene.Find("ModulePanel")!);
        chat.Node.Active = true;
        engine.Step();
        chat.RefreshList([.. Enumerable.Range(0, Messages).Select(Write)], forceScrollDown: false);
        Raylib.SetTargetFPS(0);
        for (var i = 0; i < 60; i++)
            engine.Step();

        Scroll(engine, chat.Node.GetBelow<UIGuildChatListController>()!, picture);
    }

    /// <summary>From one end of a list to the other; the picture shows its middle.</summary>
    internal static void Scroll(Engine engine, RecyclingList list, string picture)
    {
        var times = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            // The same rows come with each frame, however busy the machine is.
            list.Position = (float)i / Frames;
            var start = Stopwatch.GetTimestamp();
            engine.Step();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        list.Position = 0.5f;
        engine.Step();
        engine.Picture(picture);
        Array.Sort(times);
        Console.WriteLine($"a frame of {Canvas.Window.X:0}x{Canvas.Window.Y:0}: {times[Frames / 2]:F2} ms (at best {times[0]:F2}, one in ten above {times[Frames * 9 / 10]:F2}, one in a hundred above {times[Frames * 99 / 100]:F2})");
    }

    private static CGuildChatBase Write(int number)
    {
        CGuildChatBase message = (number % 6) switch
        {
            0 => new CGuildSystem { StringID = KSGlobalString.GUILD_TOLD_JOINED, Args = [$"Mate {number}"] },
            1 => new CGuildChatDonate { AccID = -number, Name = $"Mate {number}", CardID = Cards[number % Cards.Length], Number = 3, NumberMax = 20, Record = [] },
            2 => new CGuildMatchInvite { RoomID = -number, GameType = AutoGen.EGameType.NonMatchGame, MemberInfo = new() { [-number] = new() { Name = $"Mate {number}" } } },
            3 => new CGuildShare { SubType = EGuildShareType.OffLive, MatchID = number, MemberInfo = [Side(number), Side(number + 1)] },
            4 => new CGuildRequest { AccID = -number, Name = $"Mate {number}" },
            _ => new CGuildChatMsg { AccID = -number, Name = $"Mate {number}", Msg = string.Join(' ', Enumerable.Repeat("hoot", 1 + number % 40)), Identity = 5 },
        };
        message.Date = Lookups.UtcNow.AddSeconds(number - Messages);
        return message;
    }

    private static int[] Cards => field ??= [.. CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.Card>().Where(static card => card.Rarity == 1).Select(static card => card.SerialNumber)];

    private static Dictionary<int, CGuildLiveAndShareInfo> Side(int number) => new() { [-number] = new() { PlayerName = $"Mate {number}", GuildName = "Owls", GuildIcon = "GF_1", GuildIconBG = "GB_1" } };
}
