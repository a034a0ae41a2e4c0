using AutoGen;

namespace Quorvex.Game;

/// <summary>In the profile of a member: what the player's own rank lets him do with the other's.</summary>
public sealed class UIGuildRank : Component
{
    [Slot] private Button m_GuildDemoteButton, m_GuildPromoteButton, m_GuildKickButton;

    private PlayerView view = null!;

    public void Assign(PlayerView view)
    {
        this.view = view;
        var (own, other) = (QXClient.Account?.GuildIdentity ?? EGuildIdentity.NonGuildMem, view.GuildIdentity);
        var isBelow = UIGuild.IsShow && UIGuild.HasGuild && view.BelongGuild is [var guild, ..] && guild == UIGuild.GuildID && own < other;
        var isTrainee = other == EGuildIdentity.Trainee;
        m_GuildKickButton.Node.Active = isBelow && (UIGuild.CanDemote ? isTrainee : UIGuild.CanKick);
        m_GuildDemoteButton.Node.Active = isBelow && UIGuild.CanDemote && !isTrainee;
        m_GuildPromoteButton.Node.Active = isBelow && UIGuild.CanPromote && (own, other) != (EGuildIdentity.CoLeader, EGuildIdentity.Officer);
        Node.Active = m_GuildKickButton.Node.Active || m_GuildDemoteButton.Node.Active || m_GuildPromoteButton.Node.Active;
    }

    // Nobody becomes a senior member any more. A leader who promotes the next one below him hands over his guild.
    public void PromoteClick() => Ask(view.GuildIdentity == EGuildIdentity.Trainee ? EGuildIdentity.Officer : view.GuildIdentity - 1);
    public void DemoteClick() => Ask(view.GuildIdentity == EGuildIdentity.Officer ? EGuildIdentity.Trainee : view.GuildIdentity + 1);

    public void KickClick() =>
        StartTask(Confirm(UIMessage.Ask(KSGlobalString.GUILD_DETAIL_KICK_CONFIRM, KSGlobalString.GUILD_KICK), () => UILobby.Instance?.DropGuild(view.PlayerID)));

    /// <summary>Only the leader's own rank cannot be taken back.</summary>
    private void Ask(EGuildIdentity rank) => StartTask(Confirm(
        rank == EGuildIdentity.Leader ? UIMessage.Ask(KSGlobalString.GUILD_HAND_OVER_CONFIRM)
            : UIMessage.Ask(KSGlobalString.GUILD_CHANGE_ROLL_CONFIRM, values: [KSGameTools.GuildIdentity2String(rank)]),
        () => UILobby.Instance?.GuildChangeRole(view.PlayerID, rank)));

    private static IEnumerator Confirm(UIMessage.Question question, Action then)
    {
        yield return question;
        if (question.IsYes)
            then();
    }
}
