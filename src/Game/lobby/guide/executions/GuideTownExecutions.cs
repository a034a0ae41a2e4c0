using System.Collections;

namespace Quorvex.Game;

/// <summary>Shows the emblem of the player's arena, with some glitter if he has come up in the world.</summary>
public sealed class GuideExecutionArenaShow : GuideExecution
{
    public ObjectFinder Finder = new();

    public override IEnumerator? OnStart()
    {
        if (Finder.FindSceneObject()?.GetBelow<UIArenaPrefab>(inactive: true) is not { } emblem)
            return null;
        emblem.SetUpEffect = Prefs.Get(KSGlobalDefine.PLAYERPREFS_LASTARENA, 0) < KSArenaConfigDataCenter.GetArena(QXClient.Account?.Trophy ?? 0);
        emblem.Node.Active = true;
        KSAudioManager.Instance?.PlaySound(emblem.audioChip, 1);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_LASTARENA, 0);
        return null;
    }
}
