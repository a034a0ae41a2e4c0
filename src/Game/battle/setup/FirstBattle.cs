namespace Quorvex.Game;

/// <summary>What all battles need. Made while the player is still in the town, it keeps no match waiting; for the second one all is there.</summary>
internal static class FirstBattle
{
    private static readonly string[] Templates = ["mod/BATTLE", "battle/BATTLE_HUD", "battle/CARD_RANGES"];

    /// <summary>A piece in each frame.</summary>
    /// <param name="isBusy">Something moves in the town: a piece may take longer than a frame has.</param>
    public static IEnumerator Prepare(Func<bool> isBusy)
    {
        var content = ClientBattleContent.Current;
        yield return Next();
        if (AssetBundleLoader.LoadAsset<BattleSceneView>("battle/common", "BattleScene") is not { } scene)
            yield break;
        yield return MakeField(scene.visualScene);
        foreach (var template in Templates)
        {
            ResourceBundle.Load<Node>(template);
            yield return Next();
        }
        var figures = new List<string>();
        foreach (var id in ClientBattleData.ModelsOf((OwnPlayer.Create(content)?.Deck ?? []).Select(card => content.Card(card.ID))))
        {
            if (ClientBattleData.LoadModel(id)?.Get<UnitView>()?.Figure is { } figure) figures.Add(figure.Model);
            yield return Next();
        }
        World.Expect(figures.Select(static figure => (figure, Team.Blue)));
        while (World.PaintBetween())
            yield return Next();

        IEnumerator Next()
        {
            do
                yield return null;
            while (isBusy());
        }
    }

    /// <summary>The field is made for the place of the camera, so there has to be one for a moment.</summary>
    private static IEnumerator MakeField(BattleSceneVisual template)
    {
        var visual = template.Instantiate();
        using var end = new AtEnd(visual.Node.Destroy);
        visual.currentCamera.Enabled = false;
        visual.ApproachCameraWithSide(0);
        yield return World.Prepare(visual.currentCamera);
    }
}
