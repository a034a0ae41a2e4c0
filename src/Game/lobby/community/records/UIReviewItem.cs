using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// A recorded battle in a list, of two players or of four. One of his own is told from the player's side: he stands left, or
/// with his mate above, and a banner says how it ended for him. One of his guild begins with its member.
/// </summary>
public sealed class UIReviewItem : Component
{
    [Slot] private Node m_VictoryRect, m_DefeatRect, m_DrawRect;
    [Slot] private Label m_TimeText, m_RecordIDText, m_ScoreText, m_TrophyPlusText;
    [Slot] private Image m_TypeImage;
    [Slot] private Button m_PlayButton, m_ShareButton;
    [Slot] private Color m_FriendColor, m_OpponentColor;

    /// <summary>The own side first.</summary>
    [Slot] private UIReviewPlayer[] m_Players = [];

    /// <summary>Of players side by side: two for each team.</summary>
    [Slot(Optional = true)] private Image[] m_TeamRaces = [];

    private AutoGen.GameRecord? m_Record;

    public int PlayerCount => m_Players.Length;

    public void ResetContent(AutoGen.GameRecord record, GameRecordListType listType)
    {
        m_Record = record;
        var players = GameRecord.Read(record).Players.Players;
        var isOwnList = listType == GameRecordListType.User && players.Exists(IsOwn);
        var side = listType == GameRecordListType.User ? Math.Max(0, players.FindIndex(isOwnList ? IsOwn : IsMate)) & 1 : 0;
        int[] goals = [record.Team1Score, record.Team2Score];
        var lead = goals[side].CompareTo(goals[side ^ 1]);
        var isOver = record.GameTime != 0;

        var perSide = players.Count / 2;
        for (var i = 0; i < m_Players.Length; i++)
        {
            var isOther = i / perSide;
            m_Players[i].Show(At(i), isOther == 0 ? m_FriendColor : m_OpponentColor);
            var hasWon = isOver && (isOther == 0 ? lead > 0 : lead < 0);
            m_Players[i].isVictory = hasWon;
            m_Players[i].trophyPlusValue = hasWon && !isOwnList ? record.TrophyDiff : 0;
        }
        for (var i = 0; i < m_TeamRaces.Length; i++)
        {
            m_TeamRaces[i].Sprite = CardFace.CrestOf(At(i).Race);
            // One that both have stands there once.
            m_TeamRaces[i].Node.Active = i % perSide == 0 || At(i).Race != At(i - 1).Race;
        }
        m_VictoryRect.Active = isOver && isOwnList && lead > 0;
        m_DefeatRect.Active = isOver && isOwnList && lead < 0;
        m_DrawRect.Active = isOver && isOwnList && lead == 0;
        m_ScoreText.Text = isOver ? $"{goals[side]} : {goals[side ^ 1]}" : "";
        var change = isOver && isOwnList ? KSAccountDataCenter.GetTrophyChange((MatchType)record.GameType, lead, record.TrophyDiff, OwnTrophies(players)) : 0;
        m_TrophyPlusText.Text = change == 0 ? "" : $"{change:+0;-0} <sprite=trophy>";
        m_PlayButton.Node.Active = isOver;
        ShowFacts(record);

        QXNetPlayerData At(int place) => players[(place % perSide * 2) + (side ^ (place / perSide))];
    }

    /// <summary>Some places only show the battle.</summary>
    public void ShowShareButton(bool visible) => m_ShareButton.Node.Active = visible;

    protected override void OnCreate()
    {
        m_PlayButton.Click.Add(() => UILobby.Instance?.Replay(m_Record));
        m_ShareButton.Click.Add(OnClick_ShareButton);
    }

    /// <summary>A guild sees each battle once.</summary>
    private void OnClick_ShareButton()
    {
        if (m_Record is { } record)
            UILobby.Instance?.Share(record, ShowShared);
    }

    private static bool IsOwn(QXNetPlayerData player) => player.AccID == QXClient.Account?.ID.ID;
    private static bool IsMate(QXNetPlayerData player) => player.GuildName == UIGuild.Guild?.Name;

    private static int OwnTrophies(List<QXNetPlayerData> players) => players.Find(IsOwn)?.Trophy ?? 0;

    private void ShowShared() =>
        m_ShareButton.Interactable = !Prefs.Get(KSGlobalDefine.PLAYERPREFS_LOBBY_REPLAY).Split(',').Contains($"{m_Record?.SerialNumber}");

    private void ShowFacts(AutoGen.GameRecord record)
    {
        var age = TimeSpan.FromSeconds(Math.Max(0, Lookups.UnixNow - record.StartTime));
        m_TimeText.Text = QXLocalization.Get(KSGlobalString.REVIEW_TIME, age.Days, age.Hours, age.Minutes);
        m_RecordIDText.Text = QXLocalization.Get(KSGlobalString.REVIEW_RECORDNUMBER, Math.Abs(record.SerialNumber));
        m_TypeImage.Sprite = KSSpriteManager.GetSprite($"GameType{record.GameType}");
        m_ShareButton.Node.Active = UIGuild.HasGuild && record.GameTime != 0 && age.TotalSeconds <= KSGameConfigDataCenter.GConfig.GameRecordKeepTime;
        ShowShared();
    }
}
