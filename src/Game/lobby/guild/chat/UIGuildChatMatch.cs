/*
 * Shows an invitation to play, with the host's name, crest and cards, and lets other members join.
 * The room's ID is also the host's account ID: it finds him in MemberInfo and serves as AccID,
 * which tells the player's own invitation from the rest.
 */
using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>A member waits for somebody who plays with him.</summary>
public sealed class UIGuildChatMatch : UIGuildChatBase
{
    [Slot] private Label _Name, _GameType, _ButtonLabel;
    [Slot] private UIChroma _Chroma;
    [Slot] private Node _CardDeckRoot;
    [Slot] private Image m_Race;
    [Slot] private CardFace[] _CardDecks = [];
    [Slot] private Portrait m_Portrait;

    public int RoomID { get; private set; }

    public void OnGUIClickJoin()
    {
        // A tap on one's own invitation passes both branches and does nothing.
        if (RoomID == 0)
            UIMessage.Hint(KSGlobalString.GUILD_ERROR_UNAUTHORIZED);
        else if (AccID != OwnID)
            UILobby.Instance?.GuildMatchInviteJoin(RoomID);
    }

    protected override bool Assign(CGuildChatBase chatBase)
    {
        if (!base.Assign(chatBase) || chatBase is not CGuildMatchInvite room || !room.MemberInfo!.TryGetValue(room.RoomID, out var host))
            return false;
        AccID = RoomID = room.RoomID;
        m_Portrait.Show(RoomID);
        _Name.Text = QXLocalization.FixDynamic(host.Name!);
        _GameType.Text = QXLocalization.Get(room.GameType == EGameType.NonMatchGame ? KSGlobalString.GUILD_MATCH_STRING_1 : KSGlobalString.GUILD_MATCH_STRING_2);
        var isOwn = AccID == OwnID;
        _ButtonLabel.Text = QXLocalization.Get(isOwn ? KSGlobalString.GUILD_MATCH_STRING_4 : KSGlobalString.GUILD_MATCH_STRING_3);
        _Chroma.chroma = !isOwn;
        _CardDeckRoot.Active = m_Race.Node.Active = host.Cards is not null;
        m_Race.Sprite = CardFace.CrestOf((KSGlobalEnum.RACE_TYPE)host.Race);
        // Goes over the faces, not the cards, so that none keeps a card of an earlier message:
        // with 8 faces and 6 cards the last two show 0, as does a card that cannot be resolved.
        for (var i = 0; i < _CardDecks.Length; i++)
            _CardDecks[i].Show(host.Cards?.ElementAtOrDefault(i) is { } card && Card.Resolve(card) is not null ? card : 0);
        return true;
    }
}
