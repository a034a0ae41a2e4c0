using Quorvex;
using Quorvex.Game;

Assets.Use(typeof(Gallery).Assembly);
using var engine = Engine.Open(new EngineOptions { Title = "Quorvex", Platform = new() }.With(args));
Gallery.Show();
engine.Run();
