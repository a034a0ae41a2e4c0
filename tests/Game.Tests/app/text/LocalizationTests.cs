/*
 * Checks how QXLocalization picks a language, looks up texts, orders the fonts and formats
 * numbers. The real data sheet is loaded for each test, and the engine gets a new data folder so
 * that no earlier choice is found. Locale and sheet belong to shared instances, which is why
 * Dispose sets them back.
 */
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

public sealed class LocalizationTests : IDisposable
{
    private readonly Engine engine = Engine.Headless(new() { Platform = new() { Data = Directory.CreateTempSubdirectory("quorvex").FullName } });

    public LocalizationTests() =>
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.DataSheet)));

    public void Dispose()
    {
        QXLocalization.Instance.Locale = QXLocalization.defaultLocale;
        CoreObjectProxyManager.Instance.unload();
        engine.Dispose();
    }

    [Theory]
    [InlineData("en-GB", "en_us")]
    [InlineData("de", "de_dd")]
    [InlineData("zh-TW", "zh_tw")]
    [InlineData("zh-Hant-HK", "zh_tw")]
    [InlineData("zh-CN", "zh_cn")]
    [InlineData("it-IT", "en_us")] // only by the player's choice
    public void The_first_language_is_the_system_s(string system, string locale) => Assert.Equal(locale, QXLocalization.FromSystem(system));

    [Fact]
    public void A_choice_lasts_puts_its_font_first_and_falls_back_to_English()
    {
        var text = CoreObjectProxyManager.Instance.getCoreObject<AutoGen.String>(KSGlobalString.CONFIRM)!;
        // Changes the loaded sheet: CONFIRM gets a Japanese text, while CANCEL gets an empty one
        // and must therefore show the English.
        text.setAttribute("ja_jp", "はい");
        CoreObjectProxyManager.Instance.getCoreObject<AutoGen.String>(KSGlobalString.CANCEL)!.setAttribute("ja_jp", "");
        // Copied before the change, because choosing a locale reorders the list; the other fonts
        // must keep their order behind the first.
        var fonts = Assets.Fonts.Fallback.ToArray();

        QXLocalization.Instance.Locale = "ja_jp";
        Assert.Equal("はい", QXLocalization.Get(KSGlobalString.CONFIRM));
        Assert.Equal("Cancel", QXLocalization.Get(KSGlobalString.CANCEL));
        Assert.Equal("", QXLocalization.Get(7));
        Assert.Equal("CJK@ja_jp", Assets.Fonts.Fallback[0].Name);
        Assert.Equal(fonts.Where(font => font.Name != "CJK@ja_jp"), Assets.Fonts.Fallback.Skip(1));
        // A new instance has to find the choice in what was stored.
        Assert.Equal("ja_jp", new QXLocalization().Locale);
    }

    [Theory]
    [InlineData("en_us", "1,234 1.5")]
    [InlineData("de_dd", "1.234 1,5")]
    [InlineData("fr_mf", "1\u00A0234 1,5")]
    public void Numbers_are_written_as_in_the_language(string locale, string numbers)
    {
        QXLocalization.Instance.Locale = locale;
        Assert.Equal(numbers, Text.Format("{0:N0} {1:0.#}", 1234, 1.5));
        Assert.Equal(numbers, Text.Of($"{1234:N0} {1.5:0.#}"));
        // Plain interpolation follows the current culture, so this shows that the locale affects
        // Text alone.
        Assert.Equal("1.5", $"{1.5}");
    }

    /// <summary>So that popups measure themselves with their texts.</summary>
    [Fact]
    public void Labels_have_their_text_as_soon_as_they_are_made()
    {
        // The node is in no scene and no frame is stepped, so the text must be set when the
        // component is.
        var node = new UiNode();
        var label = node.Add<Label>();
        node.Add<UILocalizationText>().StringID = KSGlobalString.CONFIRM;
        Assert.Equal("OK", node.Instantiate().Get<Label>()!.Text);
        Assert.Equal("OK", label.Text);
    }
}
