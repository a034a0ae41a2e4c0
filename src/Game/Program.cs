using Quorvex;
using Quorvex.Game;

Assets.Use(typeof(QXModuleManager).Assembly);
Engine engine;
BattleOptions? match;
try
{
    match = BattleOptions.Read(args);
    engine = Engine.Open(new EngineOptions { Title = "Quorvex", Icon = "icons/core", Platform = new() }.With(args));
}
catch (Exception error) when (error is ArgumentException or InvalidOperationException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
using (engine)
{
    Lookups.Clock = Clock.Calendar;
    QXBattleLogger.IsOn = args.Contains("--log");
    if (Array.IndexOf(args, "--gallery") is var at and >= 0) Gallery.Show(args.ElementAtOrDefault(at + 1));
    else if (match is not null) BattleTrial.Start(match);
    else
    {
        if (args.Contains("--town")) QXModuleManager.SkipTutorial();
        QXModuleManager.Create(args.SkipWhile(word => word != "--server").ElementAtOrDefault(1));
        if (args.SkipWhile(word => word != "--link").ElementAtOrDefault(1) is { } link) KSDynamicLinksHandler.Instance?.Open(link);
        OnlineTrial.Start(args);
    }
    engine.Run();
}
return Environment.ExitCode;
