using System.Collections;

namespace Quorvex.Game;

/// <summary>What the leader can change.</summary>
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
        if (KSFilterWordDataCenter.IsMatch(_InputDesc.Text))
            UIMessage.Instance?.PopHint(QXLocalization.Get(KSGlobalString.REGEX_FILTER_DISABLE));
        else
            UILobby.Instance?.GuildSaveSetting();
    }

    /// <summary>Sends what has changed, one after the other. One that fails does not hold up the next.</summary>
    public IEnumerator CoSave()
    {
        if (UIGuild.Guild is { } guild)
        {
            if (_InputDesc.Text != guild.Description)
                yield return UILobby.Ask(() => QXClient.GuildChangeDesc(_InputDesc.Text));
            if (m_Form.AllowWay != guild.AllowWay)
                yield return UILobby.Ask(() => QXClient.GuildChangeAllowWay(m_Form.AllowWay));
            if (m_Form.TrophyMin != guild.TrophyMin)
                yield return UILobby.Ask(() => QXClient.GuildChangeTrophyMin(m_Form.TrophyMin));
            if (m_Form.LocationID != (guild.Location is [var region, ..] ? region.ID : 0))
                yield return UILobby.Ask(() => QXClient.GuildChangeLocation(m_Form.LocationID));
            var mark = m_Form.Mark;
            if ((mark.Back, mark.Front) != (guild.IconBackground, guild.Icon))
                yield return UILobby.Ask(() => QXClient.GuildChangeFlag(mark.Front, mark.Back));
        }
        Close();
    }
}
