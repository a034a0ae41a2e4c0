using System.Collections;

namespace Quorvex.Game;

/// <summary>The module that starts the game: it loads what all others need and then chooses the next one.</summary>
public sealed partial class QXInitial : QXModule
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

    private IEnumerator SelectModule()
    {
        yield return QXModuleManager.ServerSearch;
        if (QXModuleManager.Settings.LoginAddress.Port != 0)
            yield return Register();
        yield return InitTraining();
        QXModuleManager.Instance?.LoadModuleOrTraining(QXModuleManager.Modules.LOBBY);
    }

    /// <summary>A new device gets the code by which the servers know its player.</summary>
    private static IEnumerator Register()
    {
        while (Prefs.Get(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE).Length == 0)
        {
            yield return QXClient.Reconnect(QXModuleManager.Settings.LoginAddress);
            var code = QXClient.GetRCode();
            yield return code;
            if (code.isError)
                yield return new Seconds(1);
        }
    }
}
