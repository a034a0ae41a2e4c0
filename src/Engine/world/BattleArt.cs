namespace Quorvex;

/// <summary>For the content build: reads everything that the battlefield reads, so that each mistake is reported.</summary>
public static class BattleArt
{
    /// <returns>The effects that there are.</returns>
    public static IReadOnlyDictionary<string, ParticleEffect> Check(ArtFolder art, FigureLibrary figures, MeshCache cache)
    {
        var effects = ParticleEffect.LoadAll(art);
        foreach (var file in art.Names("stage"))
        {
            var look = new StageModel(art, Path.GetFileNameWithoutExtension(file), cache).Look;
            foreach (var picture in (ReadOnlySpan<string>)[look.Ground, look.Plot, look.Sky])
                Painting.Read(art, picture).Dispose();
        }
        foreach (var file in art.Names("scenes"))
            art.Try(file, _ => new ArtScene(art, Path.GetFileNameWithoutExtension(file), figures, effects));
        Painting.Read(art, "particles/sprites.svg").Dispose();
        return effects;
    }
}
