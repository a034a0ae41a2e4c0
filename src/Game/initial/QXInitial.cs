using System.Collections;

namespace Quorvex.Game;

/// <summary>The module that starts the game: it loads what all others need and then chooses the next one.</summary>
public sealed class QXInitial : QXModule
{
    public override IEnumerator OnLoad()
    {
        // Buttons look for their sounds in open bundles.
        AssetBundleLoader.LoadAssetBundle("sounds");
        var cards = AssetBundleLoader.LoadAssetAsync("module/contentcollection", "contentcollection", typeof(QXContentCollection));
        yield return cards;
        QXModuleManager.Assets = cards.asset as QXContentCollection;
        if (QXModuleManager.Assets is null)
            Log.Error("[QXInitial] the cards' presentation is missing");
    }

    public override void OnLoaded() => StartTask(SelectModule());

    private static IEnumerator SelectModule()
    {
        yield return null;
        QXModuleManager.Instance?.LoadModuleOrTraining(QXModuleManager.Modules.LOBBY);
    }
}
