namespace Quorvex.Game;

/// <summary>
/// What stands behind the game's services on this machine; nothing of it leaves the machine. There is none before the program
/// has started.
/// </summary>
public static class Services
{
    public static IRewardedVideos? Videos { get; set; }
    public static IReminders? Reminders { get; set; }
    public static IPlatformAchievements? Achievements { get; set; }
    public static IAnalytics? Analytics { get; set; }
    public static IDynamicLinks? Links { get; set; }

    /// <summary>None on computers: then the device alone is the player's key.</summary>
    public static IGamesService? Games { get; set; }

    /// <summary>The account of the last time plays on, without a question to the platform.</summary>
    public static bool SignsInFast
    {
        get => Prefs.Get(KSGlobalDefine.PLAYERPREFS_FAST_LOGIN_OFF, 0) != 1;
        set
        {
            if (value) Prefs.Delete(KSGlobalDefine.PLAYERPREFS_FAST_LOGIN_OFF);
            else Prefs.Set(KSGlobalDefine.PLAYERPREFS_FAST_LOGIN_OFF, 1);
        }
    }

    /// <summary>Chooses them for this run, and starts the game's side of them.</summary>
    internal static void Start(Node program)
    {
        Videos = new ToyFilms();
        Reminders = program.Add<DesktopReminders>();
        Achievements = new AchievementFile();
        Analytics = new EventFile();
        Links = new ServerLinks();
        program.Add<KSADManager>();
        program.Add<KSAppsFlyer>();
        program.Add<KSFacebook>();
        program.Add<KSDynamicLinksHandler>();
        program.Add<KSAmazonGameOn>();
        program.Add<QXNotificationService>();
    }
}
