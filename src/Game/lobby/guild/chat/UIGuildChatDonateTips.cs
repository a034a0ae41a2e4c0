/*
 * Keeps two counters and a jump-to-end button in step with the scroll position of the chat list. A
 * scroll merely sets hasMoved; OnFrame later calls UpdateTips, which compares the index of each
 * open request with the first and last visible rows. A click on a counter searches from that edge
 * outwards and scrolls to the nearest open request.
 */
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

/// <summary>Counts open requests above and below what is seen, and leads there.</summary>
public sealed class UIGuildChatDonateTips : Component
{
    private const float ScrollTime = 0.4f;
    private const long _SkippedFrame = 3;

    [Slot] private UIGuildChatListController _Controller;
    [Slot] private Button _TopTips, _DownTips, _BottomTools;
    [Slot] private Label m_TopCount, m_DownCount;

    private long _LastFrame;
    private bool hasMoved;

    public void UpdateTips()
    {
        // Without rows there is no first or last index to compare with, so everything is hidden.
        if (_Controller.DataSet is not { Count: > 0 } models || _Controller.Visible is not { Count: > 0 } rows)
        {
            _TopTips.Node.Active = _DownTips.Node.Active = _BottomTools.Node.Active = false;
            return;
        }
        var (first, last) = (rows[0].ItemIndex, rows[^1].ItemIndex);
        var (above, below) = (0, 0);
        // With rows 4 to 9 in view and open requests at 1, 6 and 12, one is above and one below; 6
        // counts for neither.
        for (var i = 0; i < models.Count; i++)
            if (IsOpen(models[i]))
                (above, below) = (above + (i < first ? 1 : 0), below + (i > last ? 1 : 0));
        Show(_TopTips, m_TopCount, above);
        Show(_DownTips, m_DownCount, below);
        // Gives way to the lower counter while requests wait below. Without a UIGuild instance the
        // comparison yields false and the button stays hidden.
        _BottomTools.Node.Active = below == 0 && UIGuild.Instance?.ChatUI.IsBottomVisible == false;
    }

    public void OnTopTipClicked()
    {
        // With nothing visible the start is -1 and the loop does not run; the downward search
        // starts at Count for the same end.
        for (var i = _Controller.Visible is [var first, ..] ? first.ItemIndex - 1 : -1; i >= 0; i--)
            if (IsOpen(_Controller.DataSet![i]))
            {
                _Controller.ScrollTo(i, seconds: ScrollTime);
                return;
            }
    }

    public void OnDownTipClicked()
    {
        for (var i = _Controller.Visible is [.., var last] ? last.ItemIndex + 1 : _Controller.Count; i < _Controller.Count; i++)
            if (IsOpen(_Controller.DataSet![i]))
            {
                _Controller.ScrollTo(i, inView: 1, inItem: 1, ScrollTime);
                return;
            }
    }

    public void OnBottomToolClicked() => _Controller.ScrollToEnd();

    protected override void OnCreate()
    {
        _TopTips.Click.Add(OnTopTipClicked);
        _DownTips.Click.Add(OnDownTipClicked);
        _BottomTools.Click.Add(OnBottomToolClicked);
        _Controller.PositionChanged.Add(_ => OnEVTValueChanged());
    }

    /// <summary>Not for every step of a scroll, but always for the last one: else a tip would lead to what is seen already.</summary>
    protected override void OnFrame()
    {
        // After an update in frame 100, frames 101 to 103 are passed over and 104 is the next that
        // may update; hasMoved stays set meanwhile.
        if (!hasMoved || _LastFrame + _SkippedFrame >= Clock.Frame)
            return;
        (hasMoved, _LastFrame) = (false, Clock.Frame);
        UpdateTips();
    }

    private void OnEVTValueChanged() => hasMoved = true;

    /// <summary>
    /// Status decides, not the numbers: a full request still counts until it is marked Expired.
    /// </summary>
    private static bool IsOpen(ChatModel model) => model is { Value.Type: EGuildChatType.Donate, Status: not ChatModelStatus.Expired };

    private static void Show(Button tip, Label text, int count)
    {
        tip.Node.Active = count > 0;
        text.Text = $"{count}";
    }
}
