using AutoGen;

namespace Quorvex.Game;

/// <summary>A goal with up to five levels. Two kinds end outside the game: the player visits a page and comes back.</summary>
public sealed class UIAchievementItem : UITaskItem
{
    [Slot] private Label _Context, _RewardExp;

    /// <summary>A mark for each level, and what lights it up.</summary>
    [Slot] private Node[] _Toggles = [], m_LevelsDone = [];

    private string? Preference => TableData?.Keyword switch
    {
        KSGlobalDefine.ACHIEVEMENT_FACEBOOK_LIKE => KSGlobalDefine.PLAYERPREFS_ACHIEVEMENT_FACEBOOK_LIKE,
        KSGlobalDefine.ACHIEVEMENT_TWITTER_FOLLOW => KSGlobalDefine.PLAYERPREFS_ACHIEVEMENT_TWITTER_FOLLOW,
        _ => null,
    };

    protected override void Fill(AchievementEntity entity, Achievement kind)
    {
        base.Fill(entity, kind);
        for (var level = 0; level < _Toggles.Length; level++)
        {
            _Toggles[level].Active = level < kind.Total;
            m_LevelsDone[level].Active = entity is { Done: true, HasReward: false } || level < entity.Level - 1;
        }
        var description = kind.DescriptionID is [var text, ..] ? QXLocalization.Get(text.ID) : "";
        _Context.Text = kind.Total > 1 ? Text.Format(description, Text.Of($"{Target:N0}")) : description;
        var experience = kind.getAttribute($"RewardExp{entity.Level}").ToInt32();
        _RewardExp.Text = experience > 0 ? QXLocalization.Get(KSGlobalString.DAILY_GOT_EXP, experience) : "";
        var isVisit = IsOpen && Preference is not null;
        RewardButton.Node.Active = RewardButton.Interactable |= isVisit;
        RewardButton.Node.GetBelow<Label>()?.Text = QXLocalization.Get(isVisit ? KSGlobalString.ACHIEVEMENT_GOTO : KSGlobalString.ACHIEVEMENT_GET);
    }

    protected override void OnGUIClick()
    {
        if (!IsOpen || Preference is not { } visited)
        {
            base.OnGUIClick();
            return;
        }
        Prefs.Set(visited, 1);
        var rules = KSGameConfigDataCenter.GConfig;
        Platform.OpenAddress(visited == KSGlobalDefine.PLAYERPREFS_ACHIEVEMENT_FACEBOOK_LIKE ? rules.FacebookFanPageURL : rules.TwitterFanPageURL);
    }

    /// <summary>The player is back from the page.</summary>
    protected override void OnAppFocus(bool hasFocus)
    {
        if (hasFocus && IsOpen && Preference is { } visited && Prefs.Get(visited, 0) == 1)
            UILobby.Instance?.FinishAchievement(EntityData!.SerialNumber);
    }
}
