using Quorvex;
using Quorvex.Game;

Assets.Use(typeof(QXModuleManager).Assembly);
using var engine = Engine.Open(new EngineOptions { Title = "Quorvex", Platform = new() }.With(args));
if (Array.IndexOf(args, "--gallery") is var at and >= 0) Gallery.Show(args.ElementAtOrDefault(at + 1));
else if (BattleOptions.Read(args) is { } match) BattleTrial.Start(match);
else QXModuleManager.Create();
engine.Run();
