namespace Quorvex.Game;

/// <summary>One guild, the own or another: its members, and its chest.</summary>
[Window("GUILD_ACTIVITY_WINDOW")]
public sealed class UIGuildActivity : UITabWindow
{
    private const int ChestTab = 1;

    [Slot] private UIGuildDetail _UIDetail;

    /// <summary>The <see cref="Ranks"/> that are shown.</summary>
    private string known = "";

    public int ID { get; private set; }

    public UIGuildDetail UIDetail => _UIDetail;

    public bool IsValidDetailViewForChest => _UIDetail.GuildDetailView is { DetailView.ChestConfig: [{ ID: not 0 }, ..] };

    /// <summary>Asks for a guild. Without an answer there is nothing to show.</summary>
    public IEnumerator CoAssign(int id)
    {
        ID = id;
        if (id == 0)
            yield break;
        known = Ranks;
        yield return _UIDetail.Assign(id);
        known = Ranks;
        HideTab(ChestTab, !IsValidDetailViewForChest);
    }

    public void OnGUIClose() => Close();

    protected override void OnCreate() => this.Follow(FollowMembers);

    /// <summary>Who has which rank in the own guild; nothing of others.</summary>
    private string Ranks => UIGuild.Guild is { } guild && guild.SerialNumber == ID
        ? string.Join('|', ((CoreID[]?[])[guild.Leader, guild.CoLeader, guild.Officer, guild.SeniorMember, guild.Trainee]).Select(static rank => string.Join(' ', rank ?? []))) : "";

    /// <summary>Somebody has come, gone or risen. If it is the player himself who was sent away, there is nothing left to see.</summary>
    private void FollowMembers()
    {
        if (!isShown || known == Ranks)
            return;
        if (Ranks.Length == 0)
            OnGUIClose();
        else
            StartTask(CoAssign(ID));
    }
}
