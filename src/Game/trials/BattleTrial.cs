/*
 * Loads the content without a server, then plays the matches in a single task: fill the shared
 * battle data, build the battle, wait for its end, save, unload. Start must hand over the options
 * before it starts Play, which reads them. The matches share one canvas and QXBattleData.Instance,
 * so each has to be gone before the next is set up.
 */
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Plays the matches that the command line asks for, one after another, and quits.</summary>
public sealed class BattleTrial : Component
{
    private BattleOptions options = null!;

    public static void Start(BattleOptions options)
    {
        AssetBundleLoader.Initialize();
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.DataSheet)));
        QXModuleManager.Assets = AssetBundleLoader.LoadAsset<QXContentCollection>("module/contentcollection", "contentcollection");
        var node = new Node(nameof(BattleTrial));
        node.SetParent(null);
        node.Add<KSAudioManager>();
        var trial = node.Add<BattleTrial>();
        trial.options = options;
        trial.StartTask(trial.Play());
    }

    private IEnumerator Play()
    {
        var canvas = new UiNode { Name = "Screen" };
        canvas.SetParent(null);
        canvas.Add<Canvas>().PageShape = Canvas.Reference.X / Canvas.Reference.Y;
        for (var match = 0; match < options.Matches; match++)
        {
            // With --seed 7 and --matches 3 the seeds are 7, 8 and 9; a replay reads the same file
            // each time.
            options.SetUp(match);
            var battle = AssetBundleLoader.LoadAsset<QXBattle>("resource/mod", "BATTLE")!.Instantiate(canvas);
            yield return battle.OnLoad();
            var hashes = new TurnHashes(battle.Sim);
            battle.Views.Add(hashes);
            var isOver = false;
            battle.Left.Add(() => isOver = true);
            // One's own match lasts until it is left. Otherwise the finish is enough, so a row of
            // matches needs nobody at the screen.
            if (!options.IsPlayed) battle.Finished.Add(() => isOver = true);
            battle.OnLoaded();
            Clock.Scale = options.Speed;
            while (!isOver)
                yield return null;
            if (options.Hashes is { } list) hashes.Save(list);
            // The turns come from the running battle, so this goes before its unloading.
            if (options.Save is { } record) File.WriteAllBytes(record, QXBattleData.Instance.ToRecord(battle.Turns.TurnsRun()).Write());
            yield return battle.OnUnload();
            battle.Node.Destroy();
            yield return null; // the next one begins where nothing is left of this
        }
        Engine.Quit();
    }
}
