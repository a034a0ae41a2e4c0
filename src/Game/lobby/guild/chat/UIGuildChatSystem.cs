/*
 * Builds one line of guild news from a text ID and its arguments, and colours it by SubType. Each
 * argument is escaped before it gets its colour tag, so that markup inside a name is not taken as
 * such.
 */
using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>What the guild itself tells: who came, who went, who rose.</summary>
public sealed class UIGuildChatSystem : UIGuildChatBase
{
    /// <summary>Of a change of rank, the new one.</summary>
    private const int RankAt = 2;

    [Slot] private Label _Text;
    [Slot] private Image _BK;
    [Slot] private Color[] _ImgColor = [], _TextColor = [];
    [Slot] private Color m_NameColor;

    protected override bool Assign(CGuildChatBase chatBase)
    {
        if (!base.Assign(chatBase) || chatBase is not CGuildSystem told)
            return false;
        // Works on a copy, so the message keeps the rank as a number for the next time it is
        // shown.
        var args = told.Args!.ToList();
        if (told.StringID == KSGlobalString.GUILD_CHANGE_ROLL_1 && args.Count > RankAt && RecordTexts.TryNumber(args[RankAt], out var rank))
            args[RankAt] = KSGameTools.GuildIdentity2String((EGuildIdentity)rank);
        // With 3 colours, SubType 5 takes index 2; _ImgColor must be as long as _TextColor.
        var colour = Math.Clamp((int)told.SubType, 0, _TextColor.Length - 1);
        (_BK.Color, _Text.Color) = (_ImgColor[colour], _TextColor[colour]);
        _Text.Text = QXLocalization.FixDynamic(QXLocalization.Get(told.StringID, [.. args.Select(arg => $"<color={m_NameColor}>{Text.Escape(arg)}</color>")]));
        return true;
    }
}
