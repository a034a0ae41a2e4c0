namespace Quorvex.Game;

/// <summary>Lets a crown fly from a fallen core to the counter of the side that won it.</summary>
public sealed class QXBattleScoreGet : Component
{
    private const double HangTime = 0.64, FlightTime = 0.36, FadeTime = 0.5;

    [Slot] private Animator m_Token;

    // By side: 0 the viewer's, 1 the other.
    [Slot] private Sound[] m_StartSounds = [], m_EndSounds = [];

    /// <param name="side">0 the viewer's, 1 the other.</param>
    /// <param name="landed">The counter has the crown.</param>
    public void Perform(Vector2 screenPos, CrownCounter counter, int side, int score, Action landed)
    {
        if (!((UiNode)Node).FromScreen(screenPos, out var start))
            return;
        StartTask(Fly(m_Token.Instantiate(Node), start, counter, side, score, landed));
        KSAudioManager.Instance?.PlaySound(m_StartSounds.ElementAtOrDefault(side));
    }

    private IEnumerator Fly(Animator token, Vector2 start, CrownCounter counter, int side, int score, Action landed)
    {
        var node = (UiNode)token.Node;
        node.Position = new(start, 0);
        yield return new Seconds(HangTime);
        ((UiNode)Node).FromScreen(counter.Next.WorldRect.Center, out var end);
        for (double time = 0; time < FlightTime; time += Clock.Delta)
        {
            var way = (float)(time / FlightTime);
            node.Position = new(Vector2.Lerp(start, end, way * way), 0);
            yield return null;
        }
        node.Position = new(end, 0);
        counter.Count = score;
        landed();
        token.SetTrigger("OUT");
        node.DestroyAfter(FadeTime);
        KSAudioManager.Instance?.PlaySound(m_EndSounds.ElementAtOrDefault(side));
    }
}
