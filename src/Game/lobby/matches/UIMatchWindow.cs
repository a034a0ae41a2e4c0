namespace Quorvex.Game;

/// <summary>The wait for a battle of two against two, with a coin for each player who has come.</summary>
[Window("MATCH_WINDOW")]
public sealed class UIMatchWindow : UIAnimatedWindow
{
    [Slot] private UIMatchCoin[] m_Coins;
    [Slot] private Node m_EstimatedObject;
    [Slot] private Image m_EstimatedRatioImage;
    [Slot] private Label m_EstimatedText;
    [Slot(Optional = true)] private Sound? m_CoinSound;

    private TaskHandle? estimate;

    /// <summary>How many players have come, the own one included.</summary>
    public int DisplayedCoins { get; private set; }

    /// <param name="estimatedSeconds">How long it may take.</param>
    /// <param name="friend">Comes along; none while a partner is looked for, too.</param>
    public void ShowMatch(float estimatedSeconds, QXClient.CMatchInviteInfo? friend)
    {
        m_CloseButton!.Node.Active = m_EstimatedText.Node.Active = true;
        Show();
        Node.GetBelow<UIGameTip>()?.Refresh();
        DisplayCoin(0);
        if (QXClient.Account is { } own)
            m_Coins[0].Assign(own.ID.ID);
        m_Coins[1].Assign(friend?.AccID ?? 0); // any face will do for a stranger
        DisplayCoin(friend is null ? 1 : 2);
        estimate?.Stop();
        estimate = StartTask(PerformEstimate(estimatedSeconds));
    }

    public void DisplayCoin(int numCoin)
    {
        if (numCoin > DisplayedCoins)
            KSAudioManager.Instance?.PlaySound(m_CoinSound);
        DisplayedCoins = numCoin;
        for (var i = 0; i < m_Coins.Length; i++)
            m_Coins[i].Display = i < numCoin;
    }

    public void DisableClose()
    {
        estimate?.Stop();
        m_CloseButton!.Node.Active = m_EstimatedText.Node.Active = m_EstimatedObject.Active = false;
    }

    private IEnumerator PerformEstimate(float seconds)
    {
        var start = Clock.Real;
        m_EstimatedObject.Active = seconds > 0;
        while (Clock.Real - start is var elapsed && elapsed < seconds)
        {
            m_EstimatedRatioImage.Fill = (float)(elapsed / seconds);
            m_EstimatedText.Text = QXLocalization.Get(KSGlobalString.MATCH_WAIT_SECONDS, (int)Math.Ceiling(seconds - elapsed));
            yield return null;
        }
        m_EstimatedObject.Active = false;
        m_EstimatedText.Text = QXLocalization.Get(KSGlobalString.MATCH_WAIT_MOMENT);
    }
}
