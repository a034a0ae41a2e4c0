namespace Quorvex;

/// <summary>For the content build: reads everything that the battlefield reads, so that each mistake is reported.</summary>
public static class BattleArt
{
    /// <returns>The effects that there are.</returns>
    public static IReadOnlyDictionary<string, ParticleEffect> Check(ArtFolder art, FigureLibrary figures, MeshCache cache)
    {
        var effects = ParticleEffect.LoadAll(art);
        foreach (var file in art.Names("stage"))
            _ = new StageModel(art, Path.GetFileNameWithoutExtension(file), cache);
        foreach (var file in art.Names("scenes"))
            art.Try(file, _ => new ArtScene(art, Path.GetFileNameWithoutExtension(file), figures, effects));
        string[] pictures = ["stage/ground.svg", "stage/plot.svg", "stage/sky.svg", "particles/sprites.svg"];
        foreach (var file in pictures)
            Painting.Read(art, file).Dispose();
        return effects;
    }
}
