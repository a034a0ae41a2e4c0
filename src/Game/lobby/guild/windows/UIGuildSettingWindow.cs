namespace Quorvex.Game;

/// <summary>What the leader can change.</summary>
[Window("GUILD_SETTING_WINDOW")]
public sealed class UIGuildSettingWindow : UIAnimatedWindow
{
    [Slot] private Label _Name;
    [Slot] private TextInput _InputDesc;
    [Slot] private GuildForm m_Form;

    public void Assign()
    {
        if (UIGuild.Guild is not { } guild)
        {
            Close();
            return;
        }
        (_Name.Text, _InputDesc.Text) = (guild.Name, guild.Description);
        m_Form.Assign(guild.IconBackground, guild.Icon, guild.AllowWay, guild.TrophyMin, guild.Location is [var region, ..] ? region.ID : 0);
    }

    public void OnGUISave()
    {
        if (PublicText.IsDecent(_InputDesc.Text))
            UILobby.Instance?.GuildSaveSetting(_InputDesc.Text, m_Form);
        else
            UIMessage.Hint(KSGlobalString.REGEX_FILTER_DISABLE);
    }
}
