namespace Quorvex;

/// <summary>The kinds of matches. Battles without a match server are of no kind.</summary>
public enum MatchType
{
    Unknown = -1,
    NormalGame = 1,
    FixedCardLevelGame = 2,
    MaxCardLevelGame = 3,
    NormalGame2v2 = 4,
    FixedCardLevelGame2v2 = 5,
    MaxCardLevelGame2v2 = 6,
    ProtectedNormalGame = 7,
    LeagueGame = 8,
    NonMatchGame = 9,
}
