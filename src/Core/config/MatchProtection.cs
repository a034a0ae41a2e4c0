namespace Quorvex;

/// <summary>Beginners without a long streak meet opponents that the server chooses with care, and lose no trophies.</summary>
public static class MatchProtection
{
    /// <summary>The kind of match that a player gets who wants to meet one opponent.</summary>
    public static MatchType TypeFor(AutoGen.Account account)
    {
        var rules = KSGameConfigDataCenter.GConfig;
        return account.Trophy > rules.ProtectMatchMaxTrophy
            || (account.Trophy > rules.ProtectMatchMinTrophy && account.StreakWins > rules.ProtectMatchMaxStreakWins)
            ? MatchType.NormalGame : MatchType.ProtectedNormalGame;
    }
}
