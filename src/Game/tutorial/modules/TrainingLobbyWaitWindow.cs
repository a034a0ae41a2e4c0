namespace Quorvex.Game;

/// <summary>Shows a window of the page and lets the player use it until he closes it.</summary>
public sealed class TrainingLobbyWaitWindow : TrainingModule
{
    public override IEnumerator Run()
    {
        yield return Delay();
        if (m_Locator?.GetSingleObject()?.Get<UIGenericWindow>() is not { } window)
        {
            Log.Warning($"[{nameof(TrainingLobbyWaitWindow)}] {Node.Name} finds no window");
            yield break;
        }
        using var end = new AtEnd(() => m_StoryBoard?.Clear());
        yield return m_StoryBoard?.Show(this, tweenBackground: false, blockRaycast: false);
        window.Show();
        yield return WaitFor(() => window.Live() is not { isShown: true }, double.PositiveInfinity);
        yield return m_StoryBoard?.Hide(this);
    }
}
