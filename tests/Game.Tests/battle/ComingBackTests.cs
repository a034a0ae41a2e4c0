using Quorvex;
using Quorvex.Battle;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>A player who missed a part of the match sees the same field as one who saw it all.</summary>
public sealed class ComingBackTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;

    public ComingBackTests()
    {
        Assets.Use(typeof(QXBattle).Assembly);
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
    }

    public void Dispose()
    {
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        engine.Dispose();
        ClientBattleContent.Reset();
        CoreObjectProxyManager.Instance.unload();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_match_that_was_missed_from_0_40_on_looks_as_if_it_had_been_seen()
    {
        string[] decks = ["DEVIL:HUMAN", "208:308", "HUMAN:DEVIL"];
        var unmet = new List<string> { "EXTRA", "frozen", "hidden", "boss is sent", "ruin" };
        for (var seed = 1; unmet.Count > 0 && seed < 100; seed++)
        {
            var seen = Watch(seed, decks[seed % decks.Length], missed: false);
            if (unmet.RemoveAll(word => seen.Exists(line => line.Contains(word))) > 0)
                Assert.Equal(seen, Watch(seed, decks[seed % decks.Length], missed: true));
        }
        Assert.Empty(unmet);
    }

    private static QXBattle Battle => QXBattle.Instance!;

    /// <summary>Plays a match, and describes each second from the last minute on.</summary>
    private List<string> Watch(int seed, string decks, bool missed)
    {
        BattleTrial.Start(BattleOptions.Read(["--watch", "--seed", $"{seed}", "--decks", decks])!);
        engine.Until(() => QXBattle.Instance is { Hud.IsActive: true });
        var lines = new List<string>();
        for (var step = 1; Battle.Sim.State != State.FINISH; step++)
        {
            if (missed && Battle.Sim.AccTime > 40) Battle.Sim.View = BattleView.None;
            engine.Step(.25);
            if (step % 4 != 0 || Battle.Sim.State is not (State.DOUBLE or State.EXTRA)) continue;
            if (missed) (Battle.Sim.View = Battle.Views).Rebuild(Battle.Sim);
            engine.Step(1 / 60.0);
            lines.AddRange(Picture().Select(line => $"{Battle.Sim.AccTime.ToFloat():0} {line}"));
        }
        engine.Until(() => QXBattle.Instance is null);
        return lines;
    }

    private static IEnumerable<string> Picture()
    {
        foreach (var unit in Battle.Sim.Units.OnField)
            yield return $"{unit.SID} {(UnitView.Of(unit)!.Figure is { Node.Active: true } figure ? $"{figure.Now().Team} {figure.Materials[0].Shader}" : "hidden")}";
        var ruins = BattleSceneView.Instance!.Node.GetAllBelow<UnitView>().Where(view => !Battle.Sim.Units.OnField.Contains(view.Unit));
        foreach (var line in ruins.Select(ruin => $"ruin at {ruin.Node.WorldPosition}, {ruin.Figure!.Reaction}").Order())
            yield return line;
        foreach (var line in Parts(Battle.Hud.m_PointRoot).Concat(Parts(Battle.Hud.m_PointRoot2)).Order())
            yield return line;
        var grid = QXBattleGridVisual.Instance!;
        grid.Show(new(KSGlobalEnum.CARD_DEPLOY_RULE.NORMAL)); // taken cells are seen with it
        foreach (var cells in grid.Node.GetAllBelow<Image>().Select(image => (UiNode)image.Node).OrderBy(cells => $"{cells.Position}"))
            yield return $"{cells.Position} {cells.Size}";
        if (KSBattleEffect.Instance!.Node.Child("Sent")!.Active) yield return "boss is sent";
        foreach (var label in Battle.Hud.Node.GetAllBelow<Label>().Where(label => label.Text.Contains(':')))
            yield return $"{Battle.Sim.State} {label.Text} {label.Color}";
    }

    // Bars of deploys end within a second: nobody misses them.
    private static IEnumerable<string> Parts(Node node)
    {
        if (!node.Active || node.Get<QXDelpoyBar>() is not null || node.Get<QXPopResource>() is not null) return [];
        IEnumerable<string> own = node.Get<Image>() is { Enabled: true, Fill: < 1 } image ? [$"{image.Fill:0.00}"] : [];
        return own.Concat(node.Children.SelectMany(Parts));
    }
}
