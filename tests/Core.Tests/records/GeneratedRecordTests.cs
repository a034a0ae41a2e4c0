/*
 * Checks the record classes in AutoGen against the catalogue they have to match. The first test
 * goes through all records by reflection; the others take single classes to check defaults,
 * unknown enumeration numbers, change events, the text form and allocation. The shared Store is
 * loaded from a sheet without records, so it serves to supply schemas and defaults.
 */
using AutoGen;

namespace Core.Tests;

public class GeneratedRecordTests
{
    private static readonly CoreObjectProxyManager Store = TestStore.Load(TestStore.Sheet());

    [Fact]
    public void Every_property_reads_the_field_of_its_name()
    {
        Assert.Empty(TestStore.Catalogue.Errors);
        // A record or enumeration added to the catalogue or taken from it needs new counts here.
        Assert.Equal((62, 18), (TestStore.Catalogue.Records.Count, TestStore.Catalogue.Enums.Count));
        foreach (var description in TestStore.Catalogue.Records)
        {
            var record = Store.createProxy(description.Name);
            Assert.Equal($"AutoGen.{description.Name}", record.GetType().FullName);
            var values = description.Fields.Select(Sample).ToList();
            record.setAttributes(values);
            foreach (var (name, value) in values)
            {
                var read = record.GetType().GetProperty(name)!.GetValue(record);
                // Enumeration properties return their own type while the sample was stored as a
                // plain integer, so they are converted before comparing.
                Assert.Equal(value.rawValue, read is Enum ? Convert.ToInt32(read) : read);
            }
        }

        // Values are numbered by the field's position, so a property that reads its neighbour's
        // field shows up: at position 3 a real is 3.5 and a text is "text 3". Flags are all true.
        static KeyValuePair<string, CoreValue> Sample(SchemaField field, int number) => new(field.Name, field.Type switch
        {
            SchemaType.Real => number + 0.5,
            SchemaType.Text => $"text {number}",
            SchemaType.Flag => true,
            SchemaType.Ids => new CoreID[] { new("", number) },
            _ => number,
        });
    }

    [Fact]
    public void Missing_fields_read_the_defaults_of_the_category()
    {
        // Defaults come by way of Store and ID. Without them, as in the last line, a property
        // gives a bare 0, empty text or null.
        Assert.Equal(10000, new Skill { ID = new("Skill", 1), Store = Store }.TiggerProb);
        Assert.Equal("0", new Effect { ID = new("Effect", 1), Store = Store }.EffectCond7);
        Assert.Empty(new CardDeck { ID = new("CardDeck", 1), Store = Store }.CardList!);
        Assert.Equal((0, "", null), (new Skill().TiggerProb, new Effect().EffectCond7, new CardDeck().CardList));
    }

    [Fact]
    public void Enumerations_keep_numbers_that_name_no_value()
    {
        var account = new Account { Status = (EAccountStatus)77 };
        Assert.Equal((EAccountStatus)77, account.Status);
        Assert.Equal(CoreValue.Type.UInt, account.getAttribute("Status").type);
    }

    [Fact]
    public void Each_change_is_told_once()
    {
        var account = new Account();
        var told = 0;
        account.OnFieldChanged += _ => told++;
        account.Gold = 5;
        // The total of 3 covers one property, a batch of three fields and an empty batch; a notice
        // for each of the four values would already make 4.
        account.setAttributes([new("Gold", 6), new("Diamond", 7), new("Unheard", "of")]);
        account.setAttributes([]);
        Assert.Equal(3, told);
    }

    [Fact]
    public void Texts_for_people_hide_secrets()
    {
        // The values s1 to s4 are short marks that the pattern below can find wherever they turn
        // up in the text.
        var account = new Account { PlayerName = "Ada", RCode = "s1", TransferCode = "s2", NotificationToken = "s3", GameOnPlayerToken = "s4" };
        Assert.Contains("PlayerName Ada", account.ToString());
        Assert.DoesNotMatch("s[1-4]", account.ToString());
    }

    [Fact]
    public void Reading_a_property_allocates_nothing()
    {
        var account = new Account { Gold = 5, PlayerName = "Ada", ID = new("Account", 1), Store = Store };
        var sum = 0;
        Assert.Equal(0, Allocations.Of(() =>
        {
            // Reset inside the action, so that sum holds the result of one run however often the
            // action is called.
            sum = 0;
            for (var i = 0; i < 100; i++)
                sum += account.Gold + account.PlayerName.Length + account.LeagueSubGroup;
        }));
        // Each round adds 5 + 3 - 1 = 7: Gold, the length of "Ada" and the default -1 of
        // LeagueSubGroup.
        Assert.Equal(700, sum);
    }
}
