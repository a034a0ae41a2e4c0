namespace Quorvex.Game;

/// <summary>Shows a side's crowns for a moment.</summary>
public sealed class QXBattleScoreBoard : Component
{
    private const double FadeTime = 0.15, Hold = 2;

    [Slot] private Node[] m_ScoreTokens = [];
    [Slot] private Group m_BoardGroup;

    public void Show(int tokens)
    {
        StopTasks();
        Node.Active = true;
        StartTask(Present(tokens));
    }

    private IEnumerator Present(int tokens)
    {
        var fade = StartTask(QXAnimator.TweenAlpha(m_BoardGroup, 1, FadeTime));
        for (var i = 0; i < tokens && i < m_ScoreTokens.Length; i++)
            m_ScoreTokens[i].Active = true;
        if (tokens > 0 && tokens <= m_ScoreTokens.Length)
            m_ScoreTokens[tokens - 1].Get<ClipPlayer>()?.Play();
        yield return new Seconds(Hold);
        fade.Stop();
        yield return QXAnimator.TweenAlpha(m_BoardGroup, 0, FadeTime);
        Node.Active = false;
    }
}
