using System.Globalization;

namespace Quorvex.Game;

/// <summary>What a host has chosen for his league; times and size by their places in the configured lists.</summary>
/// <param name="Groups">Their names, as JSON.</param>
internal sealed record LeaguePlan(string Title, string Description, string Password, string Groups, int Prepare, int Duration, int Scale)
{
    public uint PreparingSeconds => (uint)LeagueTexts.Choice(KSGameConfigDataCenter.GConfig.LeaguePreparingTimeList, Prepare);

    /// <summary>The server does not tell the preparing time of a league, so its host's device remembers it.</summary>
    public static int PrepareOf(int league) => Prefs.Get(KeyOf(league), 0);

    public void KeepPrepare(int league)
    {
        Prefs.Set(KeyOf(league), Prepare);
        Prefs.Save();
    }

    public static void Forget(int league)
    {
        Prefs.Delete(KeyOf(league));
        Prefs.Save();
    }

    private static string KeyOf(int league) => $"LeaguePrepareIdx:{league.ToString(CultureInfo.InvariantCulture)}";
}
