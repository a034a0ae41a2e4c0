namespace Quorvex.Game;

/// <summary>One guild, the own or another: its members, and its chest.</summary>
[Window("GUILD_ACTIVITY_WINDOW")]
public sealed class UIGuildActivity : UITabWindow
{
    private const int ChestTab = 1;

    [Slot] private UIGuildDetail _UIDetail;

    public int ID { get; private set; }

    public UIGuildDetail UIDetail => _UIDetail;

    public bool IsValidDetailViewForChest => _UIDetail.GuildDetailView is { DetailView.ChestConfig: [{ ID: not 0 }, ..] };

    /// <summary>Asks for a guild. Without an answer there is nothing to show.</summary>
    public IEnumerator CoAssign(int id)
    {
        ID = id;
        if (id == 0)
            yield break;
        yield return _UIDetail.Assign(id);
        HideTab(ChestTab, !IsValidDetailViewForChest);
    }

    public void OnGUIClose() => Close();

    protected override void OnCreate() => UILobby.Instance?.OnNetGuildDrop.Add(_ => OnGUIClose());
}
