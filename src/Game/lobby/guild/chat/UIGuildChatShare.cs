/*
 * Shows a battle between members and opens it through the lobby. Assign accepts CGuildLive and
 * takes a CGuildShare among them as finished, which decides the title, the member info and whether
 * a tap watches or replays. Each side's players are filled in by a ShareInfo.
 */
using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>A battle of members: to be watched while it runs, or seen again.</summary>
public sealed class UIGuildChatShare : UIGuildChatBase
{
    [Slot] private Label _Title;
    [Slot] private Node _MemberInfo;
    [Slot] private Image _GameType;
    [Slot] private Sprite[] _2V2Sprites = [];
    [Slot] private ShareInfo[] _ShareInfos = [];
    [Slot] private Button _ReplayBtn;

    public int MatchID { get; private set; }

    /// <summary>It is over.</summary>
    public bool IsShare { get; private set; }

    public void OnGUIClickReplay()
    {
        if (MatchID == 0 || Model is not { } shown)
            return;
        if (IsShare) UILobby.Instance?.GuildReplay(MatchID, HideButton);
        else UILobby.Instance?.GuildWatch(MatchID, HideButton);

        // Marks the message that was tapped, but sets the button by the one shown now, as the row
        // may have changed in between. IsGone is kept in the model, so the button stays hidden
        // when the message is shown again.
        void HideButton()
        {
            shown.IsGone = true;
            _ReplayBtn.Node.Active = Model?.IsGone != true;
        }
    }

    /// <summary>Shows who played, and with which cards.</summary>
    public void OnGUIShowGameRecordInfo()
    {
        if (MatchID != 0)
            UILobby.Instance?.ShowGuildGameRecordWindow(MatchID);
    }

    protected override bool Assign(CGuildChatBase chatBase)
    {
        // Cleared first: if the message is refused below, both click methods find 0 and do
        // nothing.
        MatchID = 0;
        if (!base.Assign(chatBase) || chatBase is not CGuildLive match)
            return false;
        var share = match as CGuildShare;
        (MatchID, IsShare) = (match.MatchID, share is not null);
        // A side missing from the message is passed as null, which hides its players.
        for (var side = 0; side < _ShareInfos.Length; side++)
            _ShareInfos[side].Assign(match.MemberInfo!.ElementAtOrDefault(side));
        _Title.Text = share is null ? QXLocalization.Get(KSGlobalString.GUILD_BATTLE_ING)
            : share.SubType == EGuildShareType.Review ? QXLocalization.Get(KSGlobalString.GUILD_BATTLE_SHARE, Text.Escape(share.Name!))
            : QXLocalization.Get(KSGlobalString.GUILD_BATTLE_RESULT);
        _MemberInfo.Active = IsShare;
        _ReplayBtn.Node.Active = Model?.IsGone != true;
        // A running battle can be opened regardless of age, a finished one up to the keep time in
        // seconds: with 600, one 600 seconds old still opens and one of 601 does not.
        _ReplayBtn.Interactable = !IsShare || (Lookups.UtcNow - match.SubDate).TotalSeconds <= KSGameConfigDataCenter.GConfig.GameRecordKeepTime;
        _GameType.Sprite = Is2v2Match(match.GameType);
        return true;
    }

    /// <summary>
    /// Needs two sprites: index 1 for the three 2v2 types, 0 for other types.
    /// </summary>
    private Sprite Is2v2Match(EGameType type) =>
        _2V2Sprites[type is EGameType.NormalGame2v2 or EGameType.FixedCardLevelGame2v2 or EGameType.MaxCardLevelGame2v2 ? 1 : 0];

    /// <summary>The players of one side.</summary>
    public sealed class ShareInfo
    {
        [Slot] public UIGuildMark[] _Mark = [];
        [Slot] public Label[] _GuildName = [], _Name = [];

        public void Assign(Dictionary<int, CGuildLiveAndShareInfo>? shareInfo)
        {
            var players = shareInfo?.Values.ToList() ?? [];
            for (var i = 0; i < _Name.Length; i++)
            {
                // Hides the label's parent, not just the label. Players beyond the number of name
                // labels are left out.
                _Name[i].Node.Parent!.Active = i < players.Count;
                if (i >= players.Count)
                    continue;
                var player = players[i];
                _Name[i].Text = QXLocalization.FixDynamic(player.PlayerName!);
                _GuildName[i].Text = string.IsNullOrEmpty(player.GuildName) ? QXLocalization.Get(KSGlobalString.PLAYER_NO_GUILD) : player.GuildName;
                _Mark[i].Assign(player.GuildIconBG, player.GuildIcon);
            }
        }
    }
}
