/*
 * Checks achievements and news against what is counted and what the bundles hold. Each achievement
 * needs a known deed and an icon drawing in some bundle; each news needs its templates in the news
 * bundle and a zh_tw name of its own.
 */
using System.Reflection;

namespace Quorvex.Content;

/// <summary>What players are asked to do, and the news.</summary>
internal sealed class CommunityRules(RowReader rows, List<BundleContent> bundles)
{
    private const string NewsBundle = "news/bundle";

    /// <summary>What the server counts, and the figures of an account that it takes over.</summary>
    private static readonly string[] Deeds =
        ["win", "goal", "play", "duel", "chest", "upgrade", "deck", "replay", "guild", "donate", "=trophy", "=arena", "=cards", "=level"];

    /// <summary>
    /// Takes the properties whose names have five characters with an underscore in the middle, as
    /// zh_tw, so a new language property in News is checked without a change here.
    /// </summary>
    private static readonly string[] Languages = [.. typeof(AutoGen.News).GetProperties(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
        .Select(property => property.Name).Where(name => name is [_, _, '_', _, _])];

    public void Check()
    {
        foreach (var task in rows.All<AutoGen.Achievement>())
            CheckTask(task);
        var names = new HashSet<string>();
        foreach (var news in rows.All<AutoGen.News>())
        {
            foreach (var language in Languages)
                if (news.getAttribute(language).ToString() is { Length: > 0 } name && !bundles.Exists(bundle => bundle.Name == NewsBundle && bundle.Has(name)))
                    rows.Mistake(news, language, $"{NewsBundle} has no template \"{name}\"");
            // An empty name counts too: a second news without zh_tw is told as a duplicate.
            if (!names.Add(news.zh_tw))
                rows.Mistake(news, nameof(news.zh_tw), "the game finds news by this name, so each needs its own");
        }
    }

    private void CheckTask(AutoGen.Achievement task)
    {
        // Only the part before the first colon must be a deed: "win:3" is looked up as "win". The
        // sign belongs to the name, so "trophy" doesn't match "=trophy".
        if (!Deeds.Contains(task.Condition.Split(':')[0]))
            rows.Mistake(task, nameof(task.Condition), $"nothing counts \"{task.Condition}\"{Likeness.Hint(task.Condition, Deeds)}");
        if (!bundles.Exists(bundle => bundle.Files.ContainsKey($"art/ui/icons/{task.Icon}.svg")))
            rows.Mistake(task, nameof(task.Icon), $"there is no drawing art/ui/icons/{task.Icon}.svg");
    }
}
