/*
 * Pins down how an action is packed into a 32-bit word, and plays a guardian cast to see whom it
 * hits.
 */
namespace Battle.Tests;

public sealed class ActionTests
{
    /// <summary>The server and stored matches know these bits.</summary>
    [Fact]
    public void An_action_word_keeps_each_field_in_its_bits()
    {
        // The word is written with its lowest byte first.
        var word = new KSLSAction(0x1234ABCD);
        var writer = new ByteWriter();
        KSLSAction.Pack(writer, word);
        Assert.Equal("CDAB3412", Convert.ToHexString(writer.Written));
        Assert.Equal(0x3C00, KSMatchOverAction.Create().PackedValue);
        var deploy = new KSLSAction { ActionType = 16 + 1, PlayerID = new(3), CardIndex = 5, HasCard = true, CasterCard = new(true, 6), GridIndex = new(3, 7) };
        // Type 17 is cut to its low four bits, 1. From the low end the word holds caster 103 (3 *
        // 32 + 7, the grid cell), type 1 from bit 10, player 3 from bit 14, then E (SP above card
        // 6) and B (card index 5 above the HasCard bit).
        Assert.Equal(0x00BE_C467, deploy.PackedValue);
        Assert.Equal((1, 3, 5, true, 6, 103), (deploy.ActionType, deploy.PlayerID.Index, deploy.CardIndex, deploy.CasterCard.SP, deploy.CasterCard.Index, deploy.Caster));
    }

    [Fact]
    public void The_guardian_casts_against_the_player_whom_the_action_names()
    {
        var battle = new TestBattle(TestContent.Build("""
            {
              "Card": { "100440100": { "Type": 4, "CallID": 60 } },
              "Skill": { "60": { "TiggerCond1": "0", "ScopeType": 4, "ScopeCond1": "4", "ScopeCond2": "1", "ScopeCond3": "5", "Effect1ID": 30 } }
            }
            """));
        var (own, other) = (battle.Spawn(1, 0, new(4, 12)), battle.Spawn(1, 1, new(4, 17)));
        // Player 0 is named, so his own unit loses 100 and the other side's none.
        new KSLSAction { ActionType = KSLSAction.GuardianCast, PlayerID = new(0) }.Do(battle.Sim);
        Assert.Equal((900, 1000), (own.HP.m_Current, other.HP.m_Current));

        // Without the content above, the cast must end in exactly one recorded error.
        var without = new TestBattle { Errors = [] };
        new KSLSAction { ActionType = KSLSAction.GuardianCast }.Do(without.Sim);
        Assert.Single(without.Errors);
    }
}
