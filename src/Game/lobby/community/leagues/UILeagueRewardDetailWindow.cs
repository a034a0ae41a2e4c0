using System.Text.Json;

namespace Quorvex.Game;

/// <summary>What each place of a league wins.</summary>
[Window("LEAGUE_REWARD_DETAIL_WINDOW")]
public sealed class UILeagueRewardDetailWindow : UIAnimatedWindow
{
    [Slot] private Label PlayerCntText, TotalRewardText, GroupRewardText;
    [Slot] private Node[] m_Rows = [];
    [Slot] private Label[] m_MedalTexts = [], RankingTexts = [], RankingRewardTexts = [];

    private int wanted;
    private TaskHandle? load;

    public void ShowForLeague(int leagueID)
    {
        Show();
        wanted = leagueID;
        PlayerCntText.Text = TotalRewardText.Text = GroupRewardText.Text = "";
        Array.ForEach(m_Rows, static row => row.Active = false);
        // An answer does not say whose prizes it brings: one question after the other.
        if (load is not { IsRunning: true })
            load = StartTask(Load());
    }

    private IEnumerator Load()
    {
        while (true)
        {
            var league = wanted;
            var ask = UILobby.Ask(() => QXClient.QueryLeaguePrizeDetail(league));
            yield return ask;
            if (league != wanted)
                continue;
            if (ask.isError) Log.Write($"Failed on query league detail prize. EC({ask.error})");
            else Fill();
            yield break;
        }
    }

    private void Fill()
    {
        PlayerCntText.Text = Text.Of($"{QXClient.LeaguePrizeDetail_ParticipantCnt:N0}");
        TotalRewardText.Text = Text.Of($"{QXClient.LeaguePrizeDetail_TotalPrize:N0}");
        GroupRewardText.Text = Text.Of($"{QXClient.LeaguePrizeDetail_GroupPrize:N0}");
        if (QXClient.Account is not { } account || RecordTexts.Json(account, QXClient.LeaguePrizeDetail_DetailJSON) is not { } detail
            || detail.Member("rank") is not { ValueKind: JsonValueKind.Array } ranks || detail.Member("prize") is not { ValueKind: JsonValueKind.Array } prizes)
            return;
        for (var i = 0; i < Math.Min(ranks.GetArrayLength(), m_Rows.Length); i++)
        {
            m_Rows[i].Active = true;
            m_MedalTexts[i].Text = ranks[i].ToString().Split('-')[0];
            RankingTexts[i].Text = QXLocalization.Get(KSGlobalString.LEAGUE_PLACE, ranks[i].ToString());
            RankingRewardTexts[i].Text = Text.Of($"{prizes.NumberAt(i):N0}");
        }
    }
}
