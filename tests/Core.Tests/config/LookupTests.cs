/*
 * Checks lookups that must cope with gaps in the data: the game configuration, a card's skills and
 * evolutions, error texts and the match of races. The store loads a small set of records with
 * deliberate holes, such as no evolution 31 and no French text for one string. Tests then set the
 * static Lookups values and compare what the lookups return or log.
 */
using static Quorvex.KSGlobalEnum;

namespace Core.Tests;

[Collection(ClientStore.Name)]
public sealed class LookupTests : IDisposable
{
    private readonly ClientStore store = new(
        ("GameConfig", 7, [("Enable2V2", 900)]),
        ("Skill", 101, []),
        ("Skill", 202, []),
        ("Card", 1, [("SpecialSkillID", "101 0 abc  202"), ("MinEvolutionID", new[] { new CoreID("CardEvolution", 30) })]),
        ("CardEvolution", 30, [("Level", 2)]),
        ("CardEvolution", 32, [("Level", 4)]),
        ("String", 1500100146, [("en_us", "Failed"), ("fr_mf", "Échec")]),
        ("String", 1500100136, [("en_us", "No entry")]));

    public void Dispose() => store.Dispose();

    [Fact]
    public void A_configuration_that_is_missing_is_logged_once_and_replaced_by_the_default()
    {
        // Read before an ID is chosen, so that this object can later be recognised as the fallback
        // by reference.
        var byDefault = KSGameConfigDataCenter.GConfig;
        Lookups.GameConfigID = 7;
        Assert.Equal(900, KSGlobalDefine.GAME_ALLOW_2v2_TROPHIES);
        Lookups.GameConfigID = 8;
        Assert.Same(byDefault, KSGameConfigDataCenter.GConfig);
        // The second read of the missing ID 8 must return the same object without adding to the
        // log, which the single matching error below confirms.
        Assert.Same(byDefault, KSGameConfigDataCenter.GConfig);
        Assert.Single(store.Errors, error => error.EndsWith("game config not found, id:8", StringComparison.Ordinal));
    }

    [Fact]
    public void A_cards_skills_keep_their_places()
    {
        var card = AutoGen.Card.Resolve(1)!;
        var cached = KSCardDataCenter.GetCache(card);
        // The list is cut at each single space, so "101 0 abc  202" has five places: 0, the word
        // and the gap between two spaces become null, and 202 stays fifth instead of moving up.
        Assert.Equal([101, null, null, null, 202], cached.SpecialSkillList.Select(skill => skill?.SerialNumber));
        Assert.Same(cached.SpecialSkillList, KSCardDataCenter.GetCache(card).SpecialSkillList);
        KSCardDataCenter.Reset();
        // The list is cached per card until Reset, after which a new one is built; callers must
        // not rely on the old reference.
        Assert.NotSame(cached.SpecialSkillList, KSCardDataCenter.GetCache(card).SpecialSkillList);
    }

    [Fact]
    public void A_cards_evolutions_are_numbered_by_level()
    {
        var card = AutoGen.Card.Resolve(1)!;
        // Evolution IDs run in step with levels from the card's first one: 30 has level 2, so
        // level 4 is 30 + 2 = 32. Level 3 would be 31, which has no record.
        Assert.Equal(4, card.LookupNextNum(4)?.Level);
        Assert.Null(card.LookupNextNum(3));
        // A card without a first evolution has nothing to count from and gives null.
        Assert.Null(new AutoGen.Card().LookupNextNum(1));
    }

    /// <summary>
    /// A text missing in the player's language, or an unknown language, falls back to en_us. With
    /// no string record at all, only the code in brackets remains, as in "(1000)".
    /// </summary>
    [Theory]
    [InlineData("fr_mf", ClientErrors.MatchResume, "Échec(1010)")]
    [InlineData("fr_mf", ClientErrors.Login, "No entry(1003)")]
    [InlineData("xx", ClientErrors.GetPlayerInfo, "Failed(1004)")]
    [InlineData("en_us", ClientErrors.Reconnect, "(1000)")]
    public void Failed_requests_are_told_in_the_players_language(string locale, ClientErrors code, string expected)
    {
        Lookups.Locale = locale;
        Assert.Equal(expected, KSGlobalString.SVError(code));
    }

    /// <summary>
    /// The two enums are compared by meaning and not by name: DEVIL accepts ORC. MAX suits no race
    /// in these cases.
    /// </summary>
    [Theory]
    [InlineData(RACE_TYPE.DEVIL, CARD_RACE.ORC, true)]
    [InlineData(RACE_TYPE.DEVIL, CARD_RACE.HUMAN, false)]
    [InlineData(RACE_TYPE.FUSION, CARD_RACE.FUSION, true)]
    [InlineData(RACE_TYPE.HUMAN, CARD_RACE.MAX, false)]
    public void Cards_suit_their_own_race(RACE_TYPE race, CARD_RACE card, bool expected) => Assert.Equal(expected, IsCardForRace(race, card));
}
