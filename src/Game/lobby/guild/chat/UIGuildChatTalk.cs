using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>What a member says. Players can have words hidden that are on the list.</summary>
public sealed class UIGuildChatTalk : UIGuildChatBase
{
    private const string Mask = "*";

    /// <summary>What the word filter has made of each text, for the whole run.</summary>
    private static readonly Dictionary<string, string> Filtered = [];

    [Slot] private Label _Text, _Name, _Identity;
    [Slot] private Portrait m_Portrait;

    private TaskHandle? filter;

    /// <summary>Off until the player wishes it.</summary>
    public static bool IsFiltered
    {
        get => Prefs.Get(KSGlobalDefine.PLAYERPREFS_FILTER_CLAN_CHAT, 0) != 0;
        set => Prefs.Set(KSGlobalDefine.PLAYERPREFS_FILTER_CLAN_CHAT, value ? 1 : 0);
    }

    public override void Rest()
    {
        base.Rest();
        filter = null;
    }

    protected override bool Assign(CGuildChatBase chatBase)
    {
        if (!base.Assign(chatBase) || chatBase is not CGuildChatMsg said)
            return false;
        AccID = said.AccID;
        m_Portrait.Show(AccID);
        _Name.Text = AccID == OwnID ? QXLocalization.Get(KSGlobalString.GUILD_DONATE_YOU) : QXLocalization.FixDynamic(said.Name!);
        var rank = (EGuildIdentity)said.Identity;
        (_Identity.Text, _Identity.Color) = (KSGameTools.GuildIdentity2String(rank), KSGameTools.GuildIdentity2Color(rank));
        return true;
    }

    protected override void OnShown()
    {
        base.OnShown();
        if (Model?.Value is not CGuildChatMsg { Msg: { } text })
            return;
        if (!IsFiltered)
            _Text.Text = text;
        else if (Filtered.TryGetValue(text, out var clean))
            _Text.Text = clean;
        else if (filter is not { IsRunning: true })
            filter = StartTask(CoFiltetClanChat(text));
    }

    /// <summary>A frame for each message: a long list must not stand still.</summary>
    private IEnumerator CoFiltetClanChat(string msg)
    {
        yield return null;
        _Text.Text = Filtered[msg] = KSFilterWordDataCenter.Replace(msg, Mask);
        yield return null;
    }
}
