using System.Collections;

namespace Quorvex.Game;

/// <summary>Unveils the emblem of the player's arena, with some glitter if he has come up in the world.</summary>
public sealed class GuideExecutionArenaShow : GuideExecution
{
    private const double Pause = 0.4;

    public ObjectFinder Finder = new();

    public override IEnumerator OnStart()
    {
        while (QXModuleManager.Loading is { Node.Active: true })
            yield return null;
        yield return new Seconds(Pause);
        if (Finder.FindSceneObject()?.GetBelow<UIArenaPrefab>(inactive: true) is not { } emblem)
            yield break;
        emblem.SetUpEffect = Prefs.Get(KSGlobalDefine.PLAYERPREFS_LASTARENA, 0) is not 0 and var last && last < KSArenaConfigDataCenter.GetArena(QXClient.Account?.Trophy ?? 0);
        emblem.Node.Active = true;
        emblem.Node.Get<ClipPlayer>()?.Play();
        KSAudioManager.Instance?.PlaySound(emblem.audioChip, 1);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_LASTARENA, 0);
    }
}
