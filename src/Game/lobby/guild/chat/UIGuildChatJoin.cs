/*
 * Shows who asks to join and passes the decision to the lobby, whose callback lets the row expire.
 * Without the right to decide the buttons only turn grey, so Decide checks the right again and
 * answers such a tap with a hint.
 */
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>Somebody wishes to join. Officers decide here.</summary>
public sealed class UIGuildChatJoin : UIGuildChatBase
{
    [Slot] private Label _Name;
    [Slot] private Button[] _Buttons = [];
    [Slot] private Portrait m_Portrait;

    public void OnGUIClickOk() => Decide(true);
    public void OnGUIClickCancel() => Decide(false);

    protected override bool Assign(CGuildChatBase chatBase)
    {
        // AccID must be set after the base call, which clears it; Decide sends it as the
        // applicant.
        if (!base.Assign(chatBase) || chatBase is not CGuildRequest asked)
            return false;
        AccID = asked.AccID;
        m_Portrait.Show(AccID);
        _Name.Text = QXLocalization.FixDynamic(asked.Name!);
        foreach (var button in _Buttons)
            button.Node.Get<Image>()!.Material = UIGuild.CanAllowJoin ? null : CardFace.Grey;
        return true;
    }

    private void Decide(bool isAccept)
    {
        if (!UIGuild.CanAllowJoin)
            UIMessage.Hint(KSGlobalString.GUILD_OP_DONT_HAVE_THE_ACCESS);
        else if (Model is { } asked)
            UILobby.Instance?.AllowJoinGuild(AccID, isAccept, () =>
            {
                // The row may show something else by now.
                if (Model == asked)
                    SetExpired();
            });
    }
}
