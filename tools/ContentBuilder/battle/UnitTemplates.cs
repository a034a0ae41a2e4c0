using System.Globalization;

namespace Quorvex.Content;

/// <summary>
/// The bundle in which battles find the looks of units and projectiles by number. Its files have the names of the records;
/// a unit without a file looks like the figure of its name.
/// </summary>
internal sealed class UnitTemplates(RecordSet records, TemplateSources templates, FigureLibrary? figures, MistakeList mistakes)
{
    public const string Bundle = "battle/ai";

    private const int Building = 1;

    private static readonly string[] PartByType = ["UnitCore", "UnitBuilding", "UnitArmy"];

    /// <summary>The name of the asset that a file of the bundle becomes.</summary>
    public string AssetOf(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        if ((records.Find("Unit", name) ?? records.Find("Projectile", name)) is { } record) return AssetOf(record);
        mistakes.Add(new Place($"{Bundle}/{file}", 1), $"there is no Unit or Projectile {name}");
        return file;
    }

    /// <summary>Gives units without a file the common look.</summary>
    public void AddMissing(BundleContent bundle)
    {
        foreach (var unit in records.Drafts.Where(draft => draft.ID.Category == "Unit" && !bundle.Has(AssetOf(draft))))
        {
            var type = ((AutoGen.Unit)records.Store.getCoreObject(unit.ID)!).UnitType;
            if (FigureOf(unit) is { } figure && templates.Make(PartByType[Math.Clamp(type, 0, PartByType.Length - 1)], unit.Place, [
                ("figure", figure.Name), ("landing", LandingOf(figure).Effect),
                ("thud", type == Building ? "sounds:build" : LandingOf(figure).Sound),
                .. figure.Attack.Sound is { Length: > 0 } blow ? [("blow", $"sounds:{blow}")] : Array.Empty<(string, string)>()]) is { } root)
                bundle.Add(AssetOf(unit), root);
        }
        foreach (var projectile in records.Drafts.Where(draft => draft.ID.Category == "Projectile" && !bundle.Has(AssetOf(draft))))
            mistakes.Add(projectile.Place, $"nothing is seen of it; say in {Bundle}/{projectile.Name}.xml what flies");
    }

    private static string AssetOf(RecordDraft record) => record.ID.ID.ToString("000000000", CultureInfo.InvariantCulture);

    /// <summary>"millers-lad" is the Miller's Lad.</summary>
    private FigureModel? FigureOf(RecordDraft unit)
    {
        var figure = figures?.All.FirstOrDefault(figure => Letters(figure.Name) == Letters(unit.Name));
        if (figure is null) mistakes.Add(unit.Place, $"there is no figure {unit.Name}; draw it, or say in {Bundle}/{unit.Name}.xml how the unit looks");
        return figure;
    }

    /// <summary>What its weight does to the ground.</summary>
    private static (string Effect, string Sound) LandingOf(FigureModel figure) => figure.Radius switch
    {
        < .5f => ("light-dust", "sounds:land-light"),
        < .65f => ("dust", "sounds:land"),
        _ => ("heavy-dust", "sounds:land-heavy"),
    };

    private static string Letters(string name) => string.Concat(name.Where(char.IsAsciiLetter)).ToLowerInvariant();
}
