using Quorvex;
using Quorvex.Game;

StartOptions.Current = StartOptions.Read(args);
Assets.Use(typeof(StartOptions).Assembly);
using var engine = Engine.Open(new EngineOptions { Title = "Quorvex", Platform = new() }.With(args));
if (BattleOptions.Read(args) is { } match) BattleTrial.Start(match);
else Gallery.Show();
engine.Run();
