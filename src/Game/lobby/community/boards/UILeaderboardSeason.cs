/*
 * Fills a fixed set of podium places from last season's list and hides those without an entry,
 * while click handlers added once look up whichever list came last.
 */
namespace Quorvex.Game;

/// <summary>The three best of the last season, on their podium.</summary>
public sealed class UILeaderboardSeason : Component
{
    [Slot] private Node[] m_Places = [];
    [Slot] private Portrait[] m_Portraits = [];
    [Slot] private Label[] m_NameText = [], m_TrophyText = [];

    private IReadOnlyList<SLeaderboardInfo> best = [];

    public void Assign(IReadOnlyList<SLeaderboardInfo> previous)
    {
        best = previous;
        for (var place = 0; place < m_Places.Length; place++)
        {
            // With two entries and three places, place 2 is hidden and its texts stay untouched.
            m_Places[place].Active = place < previous.Count;
            if (place >= previous.Count)
                continue;
            m_Portraits[place].Show(previous[place].accID);
            m_NameText[place].Text = QXLocalization.FixDynamic(previous[place].name);
            m_TrophyText[place].Text = Text.Of($"{previous[place].trophy:N0}");
        }
    }

    protected override void OnCreate()
    {
        for (var i = 0; i < m_Places.Length; i++)
        {
            // Each handler needs its own copy, since a captured i would have run past the end by
            // the time of a click.
            var place = i;
            m_Places[i].Active = i < best.Count; // they may still be on their way
            m_Places[i].Get<Button>()?.Click.Add(() => UILobby.Instance?.ShowUserInfoWindow(best[place].accID));
        }
    }
}
