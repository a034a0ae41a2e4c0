/*
 * Turns the command line into one engine run: the gallery, else a battle trial, else the game.
 * Options are read and the engine opened inside the try, so an ArgumentException or
 * InvalidOperationException there prints its message and returns 1. The chosen mode is set up
 * before the engine runs.
 */
using Quorvex;
using Quorvex.Game;

if (StartWords.Answer(args) is { } answer) return answer;
Assets.Use(typeof(QXModuleManager).Assembly);
Engine engine;
BattleOptions? match;
OnlyOne? place = null;
try
{
    match = BattleOptions.Read(args);
    var options = new EngineOptions { Title = "Quorvex", Icon = "icons/core", Platform = new() }.With(args);
    // Trials run beside the game.
    if (match is null && !args.Contains("--gallery") && (place = OnlyOne.Enter(options.Platform!, After("--link") ?? "")) is null) return 0;
    engine = Engine.Open(options);
}
catch (Exception error) when (error is ArgumentException or InvalidOperationException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
// Disposal runs in reverse, engine before place; a null place, as in a trial, is skipped.
using (place)
using (engine)
{
    Lookups.Clock = Clock.Calendar;
    QXBattleLogger.IsOn = args.Contains("--log");
    if (args.Contains("--gallery")) Gallery.Show(After("--gallery"));
    else if (match is not null) BattleTrial.Start(match);
    else
    {
        if (args.Contains("--town")) QXModuleManager.SkipTutorial();
        Application.Start(After("--server"));
        Open(After("--link"));
        OnlineTrial.Start(args);
    }
    using (place?.Listen(ComeForward)) engine.Run();
}
return Environment.ExitCode;

// Null when the option is absent or last. The next word is taken unchecked: in "--server --link
// x", After("--server") gives "--link".
string? After(string option) => args.SkipWhile(word => word != option).ElementAtOrDefault(1);

static void ComeForward(string link)
{
    Platform.Desktop.ComeForward();
    Open(link);
}

static void Open(string? link)
{
    if (!string.IsNullOrEmpty(link)) KSDynamicLinksHandler.Instance?.Open(link);
}
