using AutoGen;

namespace Quorvex.Game;

/// <summary>How far a guild's chest is, and who filled it.</summary>
public sealed class UIGuildActivityChest : Component
{
    [Slot] private Label _TotalCrowns, _ChestStep, _CrownsNum;
    [Slot] private Image _CrownAmount, m_WayBar;
    [Slot] private Image[] m_Stations = [], m_StationIcons = [];
    [Slot] private Sprite m_Reached, m_Ahead, m_Check, m_Gift, m_Lock;
    [Slot] private Node _Start;
    [Slot] private UICountdown _Timer;
    [Slot] private UIRowList _Controller;

    private readonly Dictionary<int, GuildChest> _RewardGuildChest = [];

    public sealed record GuildActivityChestModal(GuildUserView User, int Crown, bool Joined);

    protected override void OnActivated()
    {
        if (Node.GetAbove<UIGuildActivity>() is not { IsValidDetailViewForChest: true } window)
            return;
        var view = window.UIDetail.GuildDetailView!;
        var guild = view.DetailView;
        UIGuildChest.ParseConfig(GuildChest.Resolve(guild.ChestConfig![0].ID), _RewardGuildChest);
        var crowns = (guild.GuildID == UIGuild.GuildID.ID ? KSGuildChestDataCenter.GetJoinedInfo() : KSGuildChestDataCenter.GetJoinedInfo(guild.ChestRecord)) ?? [];
        List<GuildActivityChestModal> members =
        [
            .. view.UsersView.Select(user => new GuildActivityChestModal(user, crowns.GetValueOrDefault(user.PlayerID), crowns.ContainsKey(user.PlayerID)))
                .OrderByDescending(static member => member.Joined).ThenByDescending(static member => member.Crown),
        ];
        _Controller.Show(members, (UIGuildPerson row, GuildActivityChestModal member) => row.AssignByChest(member.User, members.IndexOf(member) + 1, member.Crown, member.Joined));
        ShowLevel(guild);
        var end = KSChestConfigDataCenter.ConvertTimestamp(guild.ChestDueDate);
        _Start.Active = Lookups.UtcNow < end && !guild.ChestFinished;
        if (_Start.Active)
            _Timer.Run(end, () => _Start.Active = false);
    }

    protected override void OnDeactivated() => _Timer.Stop();

    private void ShowLevel(GuildDetailView guild)
    {
        _TotalCrowns.Text = QXLocalization.Get(KSGlobalString.GUILD_DETAIL_TOTAL_CROWNS, UIGuildChest.TotalCrowns(guild.ChestLevel, guild.ChestCount, _RewardGuildChest));
        if (_RewardGuildChest.Values.ElementAtOrDefault(guild.ChestLevel) is not { } level)
            return;
        _ChestStep.Text = UIGuildChest.StepOf(guild.ChestLevel, guild.ChestCount, _RewardGuildChest);
        _CrownAmount.Fill = (float)guild.ChestCount / level.Max;
        _CrownsNum.Text = $"{guild.ChestCount}/{level.Max}";
        var reached = guild.ChestLevel + (guild.ChestCount == level.Max ? 1 : 0);
        m_WayBar.Fill = (float)Math.Max(0, reached - 1) / Math.Max(1, m_Stations.Length - 1);
        for (var i = 0; i < m_Stations.Length; i++)
            (m_Stations[i].Sprite, m_StationIcons[i].Sprite) = (i <= reached ? m_Reached : m_Ahead, i < reached ? m_Check : i == reached ? m_Gift : m_Lock);
    }
}
