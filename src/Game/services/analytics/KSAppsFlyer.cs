using System.Globalization;

namespace Quorvex.Game;

/// <summary>Tells the analytics what players do. Some events count once for each installation, whoever plays there.</summary>
public sealed class KSAppsFlyer : Component, IClientView
{
    private const string Spent = "Amount Spent";

    /// <summary>So many trophies say that a beginner has found his way.</summary>
    private const int TrophiesOfTutorial = 200;

    public static void Log(string evtName) => Send(evtName);

    public static void LogRevenue(string currency, string revenue, int quantity) =>
        Send("af_purchase", ("af_currency", currency), ("af_revenue", revenue), ("af_quantity", Text(quantity)));

    public static void LogStarSandConsume(int value) => Send("Purchase with In-Game Currency", (Spent, Text(value)));

    public static void LogDiamondConsume(int value) => Send("Purchase with Real Currency", (Spent, Text(value)));

    public static void TryLogFirstAchievement() => LogOnce("EverGetAchievementReward", "Received First Achievement");

    public static void TryLogPromptToPlayFirstGame() => LogOnce("EverLogPromptToFirstGame", "Onboarding - Prompt to Play First Game");

    public static void TryLogClickPlayFirstGame() => LogOnce("EverLogClickPlayFirstGame", "Onboarding - Click Play First Game");

    public static void TryLogTutorialComplete()
    {
        if (QXClient.Account?.HighestTrophy >= TrophiesOfTutorial)
            LogOnce("EverLogTutorialComplete", "Onboarding - Tutorial Complete");
    }

    void IClientView.Spent(int gold, int diamonds)
    {
        if (gold > 0) LogStarSandConsume(gold);
        else LogDiamondConsume(diamonds);
    }

    void IClientView.AccountCreated() => Log("Onboarding - Account Creation");

    void IClientView.AchievementRewarded() => TryLogFirstAchievement();

    protected override void OnCreate() => QXClient.Views.Add(this);

    protected override void OnStart() => Log("App Open");

    protected override void OnAppQuit() => Log("App Close");

    protected override void OnDestroyed() => QXClient.Views.Remove(this);

    private static void LogOnce(string key, string evtName)
    {
        if (Prefs.Get(key, 0) != 0)
            return;
        Send(evtName);
        Prefs.Set(key, 1);
        Prefs.Save();
    }

    private static void Send(string evtName, params (string Key, string Value)[] values)
    {
        if (!string.IsNullOrEmpty(evtName))
            Services.Analytics?.Send(evtName, values.ToDictionary(value => value.Key, value => value.Value));
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
