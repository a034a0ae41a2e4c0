namespace Quorvex.Game;

/// <summary>Beside the chat: what the own guild is like, and who is in it. Only a wide window has room for that.</summary>
public sealed class UIGuildBeside : Component
{
    private const double QueryTime = 3;

    [Slot] private Node m_Content;
    [Slot] private UIGuildFacts m_Facts;
    [Slot] private UIGuildMembers m_Members;

    /// <summary>As wide the page has to be.</summary>
    [Slot] private float m_Room;

    private TaskHandle? polling;

    /// <summary>It is there only while the page is in view.</summary>
    protected override void OnFrame()
    {
        var page = (UiNode)Node;
        var isSeen = UIGuild.HasGuild && page.Size.X >= m_Room && page.WorldRect is var box && box.Right > 1 && box.X < Canvas.Window.X - 1;
        if (isSeen == (polling is { IsRunning: true })) // it also ends with the tab
            return;
        m_Content.Active = isSeen;
        polling?.Stop();
        if (isSeen)
            polling = StartTask(Poll());
    }

    /// <summary>Asks as often as the chat, so that gifts are seen on both sides.</summary>
    private IEnumerator Poll()
    {
        for (; ; )
        {
            if (UIGuild.HasGuild && QXClient.CurrentServer == ConnectionStatus.LOBBY)
            {
                var ask = UILobby.Ask(static () => QXClient.QueryGuildInfo(UIGuild.GuildID.ID));
                yield return ask;
                if (!ask.isError && ask.data is { } view)
                {
                    m_Facts.Show(view.DetailView);
                    m_Members.Show(view);
                }
            }
            yield return new Seconds(QueryTime);
        }
    }
}
