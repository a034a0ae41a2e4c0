/*
 * Checks that names in records lead to pictures in the bundles. Check walks through the record
 * types and hands each name to one of three tests: CheckSprite looks in the shared sprite list,
 * CheckDrawing for an SVG file in any bundle, and CheckDecoration in the shop bundle. The sprite
 * names are read once, when the object is created, and serve all later look-ups. Card scenes come
 * last and also need the tones of the theme.
 */
using System.Text;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>Pictures that the game looks for by the names in records. A name without one would leave an empty place.</summary>
internal sealed class PictureRules(RowReader rows, List<BundleContent> bundles)
{
    private const string Decorations = "shop/bundle";

    /// <summary>
    /// Without the bundle or its list the set is empty, so each sprite that is asked for will be
    /// told as missing.
    /// </summary>
    private readonly HashSet<string> sprites = ReadNames(bundles.Find(bundle => bundle.Name == Assets.SharedSprites));

    public void Check()
    {
        foreach (var arena in rows.Arenas)
            CheckSprite(arena, nameof(arena.Icon), arena.Icon);
        foreach (var wheel in rows.All<AutoGen.FortuneWheel>())
            for (var slot = 1; slot <= KSArenaConfigDataCenter.WheelSlots; slot++)
                CheckSprite(wheel, $"Icon{slot}", wheel.getAttribute($"Icon{slot}").ToString());
        // Chests of one type share a picture, so it is checked once and told at the first of them:
        // type 8 needs the sprite "Chest8".
        foreach (var chests in rows.All<AutoGen.ChestConfig>().GroupBy(chest => chest.Type))
            CheckSprite(chests.First(), nameof(AutoGen.ChestConfig.Type), $"Chest{chests.Key}");
        foreach (var gift in rows.All<AutoGen.LoginRewardItem>().Where(gift => gift.Icon != ""))
            CheckSprite(gift, nameof(gift.Icon), gift.Icon);
        // An icon can be a plain name or JSON whose Resource and Stone name sprites; one that
        // starts with a digit is left out. The test for an empty text must come first, as Icon[0]
        // would throw.
        foreach (var item in rows.All<AutoGen.ShopItem>().Where(item => item.Icon != "" && !char.IsAsciiDigit(item.Icon[0])))
            foreach (var name in RecordTexts.Json(item, item.Icon) is null ? [item.Icon] : Values(item, item.Icon, "Resource", "Stone"))
                CheckSprite(item, nameof(item.Icon), name);
        foreach (var sign in rows.All<AutoGen.ZodiacActivity>())
        {
            if (sign.TimerTexture != "") CheckSprite(sign, nameof(sign.TimerTexture), sign.TimerTexture);
            if (sign.SkyboxPrefab != "") CheckSprite(sign, nameof(sign.SkyboxPrefab), sign.SkyboxPrefab);
            // One name leads to two pictures: "Lion" needs the sprite "Lion_ICON" and the shop
            // decoration "Lion".
            foreach (var name in Values(sign, sign.ShopPrefab, "Zodiac"))
            {
                CheckSprite(sign, nameof(sign.ShopPrefab), name + "_ICON");
                CheckDecoration(sign, nameof(sign.ShopPrefab), name);
            }
        }
        // Zodiac stalls are left out because their decorations are checked above, by the name that
        // each sign gives.
        foreach (var stall in rows.All<AutoGen.ShopConfig>())
            if (stall.Type != AutoGen.EShopType.Zodiac && QXShopItem.Create(stall.Type) is QXShopItemGrid)
                CheckDecoration(stall, nameof(stall.Type), $"{stall.Type}");
        foreach (var item in rows.All<AutoGen.Item>())
            CheckDrawing(item, nameof(item.Icon), item.Icon);
        CheckScenes();
    }

    /// <summary>A card's scene is a place and its tone. A damaged theme is told of with the fonts.</summary>
    private void CheckScenes()
    {
        var theme = bundles.Select(bundle => bundle.Files.GetValueOrDefault("art/ui/theme.json")).FirstOrDefault(file => file is not null);
        string[] tones;
        try
        {
            // A tone is a paint of the theme that has a "sky". With no theme in any bundle the
            // list is empty, and each tone that a card names is told.
            tones = theme is null ? [] : [.. Theme.Read(new MemoryStream(theme)).Paints.Where(paint => paint.Value.ContainsKey("sky")).Select(paint => paint.Key)];
        }
        catch (Exception error) when (error is JsonException or FormatException)
        {
            // Going on without tones would tell a mistake for each card with a well-written scene,
            // though only the theme is damaged.
            return;
        }
        // A scene must have exactly two parts: "garden.spring" needs the drawing backdrops/garden
        // and the tone "spring", while "garden" or "garden.spring.late" is told for its form.
        foreach (var card in rows.All<AutoGen.Card>().Where(card => card.Scene != ""))
            if (card.Scene.Split('.') is not [var place, var tone])
                rows.Mistake(card, nameof(card.Scene), "write a place and its tone, as \"garden.spring\"");
            else
            {
                CheckDrawing(card, nameof(card.Scene), $"backdrops/{place}");
                if (!tones.Contains(tone))
                    rows.Mistake(card, nameof(card.Scene), $"the theme has no tone \"{tone}\"{Likeness.Hint(tone, tones)}");
            }
    }

    private void CheckDrawing(CoreObjectProxy record, string field, string name)
    {
        if (!bundles.Exists(bundle => bundle.Files.ContainsKey($"art/ui/{name}.svg")))
            rows.Mistake(record, field, $"there is no drawing art/ui/{name}.svg");
    }

    private void CheckSprite(CoreObjectProxy record, string field, string name)
    {
        if (!sprites.Contains(name))
            rows.Mistake(record, field, $"{Assets.SharedSprites}/{Bundle.SpriteList} has no sprite \"{name}\"{Likeness.Hint(name, sprites)}");
    }

    private void CheckDecoration(CoreObjectProxy record, string field, string name)
    {
        if (!bundles.Exists(bundle => bundle.Name == Decorations && bundle.Has(name)))
            rows.Mistake(record, field, $"the shop has no decoration {Decorations}/{name}.xml");
    }

    /// <summary>
    /// Members with other names, or with values that aren't strings, are passed over without a
    /// mistake.
    /// </summary>
    private static IEnumerable<string> Values(CoreObjectProxy record, string text, params string[] keys) =>
        from member in RecordTexts.Json(record, text).Members()
        where keys.Contains(member.Name) && member.Value.ValueKind == JsonValueKind.String
        select member.Value.GetString();

    /// <summary>
    /// The name is what stands before the first space of a line: "Chest8 0 64" gives "Chest8". The
    /// set also drops names that are listed twice.
    /// </summary>
    private static HashSet<string> ReadNames(BundleContent? bundle) => bundle is null || !bundle.Files.TryGetValue(Bundle.SpriteList, out var list)
        ? []
        : [.. Encoding.UTF8.GetString(list).Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(' ')[0])];
}
