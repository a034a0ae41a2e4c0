using Quorvex;
using Quorvex.Game;

using var engine = Engine.Open(new EngineOptions { Title = "Quorvex", Platform = new() }.With(args));
Gallery.Show();
engine.Run();
