namespace Quorvex.Game;

/// <summary>Unveils the emblem of the player's arena, and what it brings if he has come up in the world.</summary>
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
        var arena = KSArenaConfigDataCenter.Reached(QXClient.Account?.Trophy ?? 0);
        emblem.SetUpEffect = LastArena.Value < arena?.Arena;
        emblem.Node.Active = true;
        emblem.Node.Get<ClipPlayer>()?.Play();
        KSAudioManager.Instance?.PlaySound(emblem.audioChip);
        if (emblem.SetUpEffect)
            yield return new Seconds(Pause);
        while (emblem.SetUpEffect && UILobby.Instance is { Leisure.IsFree: false })
            yield return null;
        LastArena.Value = null;
        Prefs.Save();
        if (!emblem.SetUpEffect) yield break;
        yield return UILobby.ShowUntilClosed<UINewArenaWindow>(window =>
        {
            window.Show(arena!);
            UIGuideMachine.Introduce();
        });
    }
}
