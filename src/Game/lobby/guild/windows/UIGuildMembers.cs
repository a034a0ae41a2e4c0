using AutoGen;

namespace Quorvex.Game;

/// <summary>The members of a guild by trophies, in the list that it stands on. Of the own guild one also sees who is in battle.</summary>
public sealed class UIGuildMembers : Component
{
    private readonly List<GuildUserView> members = [];
    private int guild;
    private TaskHandle? polling;

    /// <summary>Shows them, or what has changed. Then who looks through them stays where he is.</summary>
    public void Show(KSGuildDetailView view)
    {
        var before = members.Count;
        members.Clear();
        members.AddRange(view.UsersView.OrderByDescending(static user => user.Trophy));
        if (guild == view.DetailView.GuildID)
        {
            if (members.Count > before) List.Insert(before, members.Count - before);
            else if (members.Count < before) List.Remove(members.Count, before - members.Count);
            List.Refresh();
            return;
        }
        guild = view.DetailView.GuildID;
        List.Show(members, (UIGuildPerson row, GuildUserView user) => row.AssignByTrophies(user, members.IndexOf(user) + 1));
        Begin();
    }

    protected override void OnActivated() => Begin();

    protected override void OnDeactivated() => polling?.Stop();

    private UIRowList List => Node.Get<UIRowList>()!;

    private void Begin()
    {
        polling?.Stop();
        if (IsActive && UIGuild.HasGuild && guild == UIGuild.GuildID.ID)
            polling = StartTask(StatusPoll.Run<UIGuildPerson, KSAccountInfo>(List, QXClient.GetAccountStatus,
                static (row, info) => row.MatchID = info.Status == EAccountStatus.Busy ? info.UnfinishedGame : 0));
    }
}
