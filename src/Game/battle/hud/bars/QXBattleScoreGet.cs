using System.Collections;
using System.Numerics;

namespace Quorvex.Game;

/// <summary>Lets a crown fly from a fallen core to the counter of the side that won it.</summary>
public sealed class QXBattleScoreGet : Component
{
    private const double FlightTime = 0.4, FadeTime = 0.5;

    [Slot] private Animator m_Token;

    // By side: 0 the viewer's, 1 the other.
    [Slot] private Sound[] m_StartSounds = [];
    [Slot] private Sound[] m_EndSounds = [];

    /// <param name="side">0 the viewer's, 1 the other.</param>
    public void Perform(Vector2 screenPos, CrownCounter counter, int side, int score)
    {
        if (!((UiNode)Node).FromScreen(screenPos, out var start))
            return;
        StartTask(Fly(m_Token.Instantiate(Node), start, counter, side, score));
        KSAudioManager.Instance?.PlaySound(m_StartSounds.ElementAtOrDefault(side), 1);
    }

    private IEnumerator Fly(Animator token, Vector2 start, CrownCounter counter, int side, int score)
    {
        var node = (UiNode)token.Node;
        node.Position = new(start, 0);
        ((UiNode)Node).FromScreen(counter.Next.WorldRect.Center, out var end);
        yield return QXAnimator.TransformLocalTo(node, end, default, FlightTime);
        counter.Count = score;
        token.SetTrigger("OUT");
        node.DestroyAfter(FadeTime);
        KSAudioManager.Instance?.PlaySound(m_EndSounds.ElementAtOrDefault(side), 1);
    }
}
