using System.Collections;

namespace Quorvex.Game;

/// <summary>Shows a window of the page and lets the player use it until he closes it.</summary>
public sealed class TrainingLobbyWaitWindow : TrainingModule
{
    public override IEnumerator Run()
    {
        yield return new Seconds(m_Delay);
        if (m_Locator?.GetSingleObject()?.Get<UIGenericWindow>() is not { } window)
        {
            Log.Warning($"[{nameof(TrainingLobbyWaitWindow)}] {Node.Name} finds no window");
            yield break;
        }
        var runner = TrainingBehaviour.Instance;
        try
        {
            if (m_StoryBoard is not null)
                yield return m_StoryBoard.Show(this, tweenBackground: false, blockRaycast: false);
            window.Show();
            runner?.BlockRaycast = false;
            while (window.Live() is { isShown: true })
                yield return null;
            runner?.BlockRaycast = true;
            if (m_StoryBoard is not null)
                yield return m_StoryBoard.Hide(this);
        }
        finally
        {
            runner?.BlockRaycast = true;
            m_StoryBoard?.Clear();
        }
    }
}
