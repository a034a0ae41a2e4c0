using Quorvex.Game;
using Raylib_cs;

namespace Quorvex.Benchmarks;

/// <summary>
/// Scrolls the longest board that a server sends from end to end in 8 seconds, prints what a frame costs, and saves a picture.
/// Usage: benchmarks board [picture]
/// </summary>
internal static class BoardFrames
{
    private const int Rows = 200;

    public static void Run(string[] args)
    {
        var picture = args.ElementAtOrDefault(0) ?? "artifacts/pictures/board.png";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(picture))!);
        Assets.Use(typeof(Gallery).Assembly);
        using var engine = Engine.Open(new() { Title = "Board", Platform = new() { Profile = "benchmark" } });
        Gallery.Show();
        var board = AssetBundleLoader.LoadAsset<Node>("resource/window", "LEADERBOARD_WINDOW")!.Get<UILeaderboardWindow>()!.Instantiate(Scene.Find("ModulePanel")!);
        ((UIAnimatedWindow)board).Show(); // without asking a server
        engine.Step();
        var rows = Enumerable.Range(0, Rows).Select(Write).ToList();
        board.Fill(new() { Current = rows, Previous = rows[..3], RemainSecs = 86400 }, ELeaderboardType.Personal);
        Raylib.SetTargetFPS(0);
        for (var i = 0; i < 60; i++)
            engine.Step();
        ChatFrames.Scroll(engine, board.Node.GetBelow<UIRowList>()!, picture);
    }

    private static SLeaderboardInfo Write(int place) => new()
    {
        accID = -place - 1,
        name = $"Player {place}",
        trophy = 4000 - place,
        diffRank = (place % 3) - 1,
        guildID = place % 4,
        guildName = place % 4 == 0 ? "" : $"Owls {place % 7}",
        guildIcon = "GF_1",
        guildIconBack = "GB_1",
    };
}
