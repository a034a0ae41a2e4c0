using AutoGen;

namespace Quorvex.Game;

/// <summary>Beside the chat: what the own guild is like, and who is in it. Only a wide window has room for that.</summary>
public sealed class UIGuildBeside : Component
{
    [Slot] private UIGuildDetail m_Detail;

    /// <summary>As wide the page has to be.</summary>
    [Slot] private float m_Room;

    private int seen, shown;

    /// <summary>It asks the server as long as it is there, so it is there only while the page is in view.</summary>
    protected override void OnFrame()
    {
        var page = (UiNode)Node;
        var isSeen = UIGuild.HasGuild && page.Size.X >= m_Room && page.WorldRect is var box && box.Right > 1 && box.X < Canvas.Window.X - 1;
        if (isSeen != m_Detail.Node.Active)
        {
            m_Detail.Node.Active = isSeen;
            (seen, shown) = (-1, 0);
        }
        if (!isSeen || CoreObjectProxyManager.Instance.Changes == seen || UIGuild.Guild is not { } guild)
            return;
        seen = CoreObjectProxyManager.Instance.Changes;
        // Whoever joins, goes or rises, and what the leader changes.
        var state = StateOf(guild);
        if (state == shown)
            return;
        shown = state;
        StartTask(m_Detail.Assign(guild.ID.ID));
    }

    private static int StateOf(Guild guild)
    {
        var state = new HashCode();
        state.Add(guild.ID);
        state.Add(guild.Description);
        state.Add(guild.AllowWay);
        state.Add(guild.TrophyMin);
        foreach (var list in (CoreID[]?[])[guild.Location, guild.Leader, guild.CoLeader, guild.Officer, guild.SeniorMember, guild.Trainee])
        {
            state.Add(0);
            foreach (var id in list ?? [])
                state.Add(id);
        }
        return state.ToHashCode();
    }
}
