using AutoGen;

namespace Quorvex.Game;

/// <summary>Founds a guild.</summary>
public sealed class UIGuildCreate : Component
{
    private const int Everywhere = 40000001;

    [Slot] private TextInput _InputName, _InputDesc;
    [Slot] private Label _CreateText;
    [Slot] private GuildForm m_Form;

    public void OnGUICreate()
    {
        var (name, cost) = (_InputName.Text, KSGameConfigDataCenter.GConfig.GuildCreateCost);
        if (UIGuild.HasGuild)
            UIMessage.Hint(KSGlobalString.GUILD_OP_ALREADY_JOINOTHER);
        else if (QXClient.Account?.Gold < cost)
            UIMessage.Hint(KSGlobalString.GUILD_OP_STAR_SAND_NOT_ENOUGH, cost);
        else if (string.IsNullOrWhiteSpace(name))
            UIMessage.Hint(KSGlobalString.GUILD_OP_GUILD_NAME_IS_EMPTY);
        else if (PublicText.FaultOf(name) is not 0 and var fault)
            UIMessage.Hint(fault);
        else if (!PublicText.IsDecent(_InputDesc.Text))
            UIMessage.Hint(KSGlobalString.REGEX_FILTER_DISABLE);
        else
            UILobby.Instance?.CreateGuild(name, m_Form.Mark.Front, m_Form.Mark.Back, _InputDesc.Text, m_Form.AllowWay, m_Form.TrophyMin, m_Form.LocationID);
    }

    protected override void OnCreate()
    {
        m_Form.Assign(UIGuildMarkWindow.DEFAULT_B, UIGuildMarkWindow.DEFAULT_F, EGuildAllowWay.AutoAllow, 0, Everywhere);
        this.Follow(() => _CreateText.Text = KSGameTools.Price(KSGameConfigDataCenter.GConfig.GuildCreateCost, QXClient.Account?.Gold, "gold"));
    }
}
