using Quorvex;
using Quorvex.Game;

Assets.Use(typeof(QXModuleManager).Assembly);
using var engine = Engine.Open(new EngineOptions { Title = "Quorvex", Platform = new() }.With(args));
if (args.Contains("--gallery")) Gallery.Show();
else if (BattleOptions.Read(args) is { } match) BattleTrial.Start(match);
else QXModuleManager.Create();
engine.Run();
