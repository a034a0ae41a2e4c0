namespace Quorvex.Game;

/// <summary>The calendar of the first days.</summary>
[Window("NEWBIE_LOGIN_REWARD_WINDOW")]
public sealed class NewbieLoginRewardWindow : LoginRewardWindow;

/// <summary>The calendar of each month.</summary>
[Window("MONTHLY_LOGIN_REWARD_WINDOW")]
public sealed class MonthlyLoginRewardWindow : LoginRewardWindow;
