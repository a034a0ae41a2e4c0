using AutoGen;

namespace Quorvex.Game;

/// <summary>What a guild says about itself, and whom it takes.</summary>
public sealed class UIGuildFacts : Component
{
    [Slot] private Label _Description, _IDTag;
    [Slot] private Label[] m_Lines = [];

    public void Show(GuildDetailView guild)
    {
        (_Description.Text, _IDTag.Text) = (guild.Description, $"{Math.Abs(guild.GuildID)}");
        var region = guild.Location is [var location, ..] && GuildLocation.Resolve(location.ID) is { NameID: [var name, ..] } ? QXLocalization.Get(name.ID) : "";
        string[] facts =
        [
            GuildForm.TextOf(guild.AllowWay),
            QXLocalization.Get(KSGlobalString.GUILD_DETAIL_TROPHYIES, guild.TrophyMin),
            QXLocalization.Get(KSGlobalString.GUILD_DETAIL_LOCATION, region),
            QXLocalization.Get(KSGlobalString.GUILD_DETAIL_DONATE, guild.WeekDonaciones),
        ];
        foreach (var (i, fact) in facts.Index())
            m_Lines[i].Text = fact;
    }
}
