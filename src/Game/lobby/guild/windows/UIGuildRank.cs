using System.Collections;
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
        m_GuildPromoteButton.Node.Active = isBelow && UIGuild.CanPromote && (isTrainee || own + 1 < other);
        Node.Active = m_GuildKickButton.Node.Active || m_GuildDemoteButton.Node.Active || m_GuildPromoteButton.Node.Active;
    }

    // Nobody becomes a senior member any more.
    public void PromoteClick() => Ask(view.GuildIdentity == EGuildIdentity.Trainee ? EGuildIdentity.Officer : view.GuildIdentity - 1);
    public void DemoteClick() => Ask(view.GuildIdentity == EGuildIdentity.Officer ? EGuildIdentity.Trainee : view.GuildIdentity + 1);

    public void KickClick() => StartTask(Confirm(KSGlobalString.GUILD_DETAIL_KICK_CONFIRM, KSGlobalString.GUILD_KICK, () => UILobby.Instance?.DropGuild(view.PlayerID)));

    private void Ask(EGuildIdentity rank) => StartTask(Confirm(KSGlobalString.GUILD_CHANGE_ROLL_CONFIRM, KSGlobalString.CONFIRM, () => UILobby.Instance?.GuildChangeRole(view.PlayerID, rank)));

    private static IEnumerator Confirm(int text, int yes, Action then)
    {
        if (UIMessage.Instance is not { } question)
            yield break;
        yield return question.WaitClick2(QXLocalization.Get(text), QXLocalization.Get(yes), QXLocalization.Get(KSGlobalString.CANCEL), waitOthers: false);
        if (question.GetButtonClicked() == UIMessage.ButtonClicked.BUTTON_1)
            then();
    }
}
