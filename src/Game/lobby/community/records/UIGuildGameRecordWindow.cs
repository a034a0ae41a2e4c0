namespace Quorvex.Game;

/// <summary>A battle that somebody of the guild has shared.</summary>
[Window("GUILD_GAME_RECORD_WINDOW")]
public sealed class UIGuildGameRecordWindow : UIAnimatedWindow
{
    /// <summary>For battles of two players and of four.</summary>
    [Slot] private UIReviewItem Review1v1, Review2v2;

    /// <summary>The frame around a battle.</summary>
    private const float Margin = 234;

    public void Assign(AutoGen.GameRecord record)
    {
        foreach (var item in (UIReviewItem[])[Review1v1, Review2v2])
        {
            item.Node.Active = item.PlayerCount == record.PlayerCount;
            if (!item.Node.Active)
                continue;
            var frame = (UiNode)AnimationRoot;
            frame.Size = frame.Size with { Y = ((UiNode)item.Node).Size.Y + Margin };
            item.ResetContent(record, GameRecordListType.User);
            item.ShowShareButton(false);
        }
    }
}
