using System.Text.Json;
using AutoGen;

namespace Quorvex.Server;

/// <summary>
/// What a player is asked to do, and how far he has come. A task's condition names a deed: "win", or with a kind of it
/// "win:DEVIL"; "=trophy" is a figure of the account that is taken over instead of added up.
/// </summary>
public sealed class Tasks(World world, Player player)
{
    private const int Dailies = 5;
    private const string RandomDaily = "RandomDaily", Drawn = "?", Upgrade = "upgrade";

    /// <summary>What a random task of the day may ask for, if the player has any: cards by rarity or by type.</summary>
    private static readonly (string Kind, int Value)[] Wishes = [("CR", 1), ("CR", 2), ("CR", 3), ("CT", 1), ("CT", 2), ("CT", 4)];

    private IEnumerable<AchievementEntity> Open => player.Held<AchievementEntity>(player.Account.Achievements);

    /// <summary>The player's own task of that number.</summary>
    public AchievementEntity? Find(int number) => Open.FirstOrDefault(task => task.SerialNumber == number);

    /// <summary>The player has done something, and it was all of these kinds.</summary>
    public void Count(string deed, int times = 1, params ReadOnlySpan<string> kinds)
    {
        foreach (var task in Open)
        {
            if (task.Done || Achievement.Resolve(task.Template) is not { } kind) continue;
            var wanted = kind.Condition.Split(':');
            if (wanted[0].StartsWith('=')) Reach(task, kind, Figure(wanted[0][1..]));
            else if (times > 0 && wanted[0] == deed && (wanted.Length == 1 || kinds.Contains(wanted[1] == Drawn ? Wish(kind) : wanted[1])))
                Reach(task, kind, Goods.Sum(task.Value, times));
        }
    }

    /// <summary>Ends a task that only the client can see done.</summary>
    public static void Finish(AchievementEntity task) => Reach(task, Achievement.Resolve(task.Template)!, Target(task));

    /// <summary>The chest that waits, where one does.</summary>
    public ChestConfig? Reward(AchievementEntity task)
    {
        if (!task.HasReward || Achievement.Resolve(task.Template) is not { } kind) return null;
        var first = kind.getAttribute($"RewardID{task.Level}").ToInt32();
        return kind.Type == EAchievementType.Daily ? KSChestConfigDataCenter.GetArenaReward(first, player.Account.Trophy) : ChestConfig.Resolve(first);
    }

    public static int Experience(AchievementEntity task) => Achievement.Resolve(task.Template)!.getAttribute($"RewardExp{task.Level}").ToInt32();

    /// <summary>The reward was paid: the next level begins, or the task is over. One of an earlier day makes room for one of today.</summary>
    public void Advance(AchievementEntity task)
    {
        var kind = Achievement.Resolve(task.Template)!;
        task.HasReward = false;
        if (task.Done && DailyKinds(Open) is { Count: > 0 } choice) Draw(task, task.Refresh, choice, new Rewards(world, player).NewLuck());
        else if (task.Level >= kind.Total) task.Done = true;
        else
        {
            task.Level++;
            Reach(task, kind, task.Value);
        }
    }

    /// <summary>
    /// Draws the tasks of the day, under the numbers of yesterday's, and adds what the player lacks of the others. A reward that still
    /// waits keeps its place until it is taken.
    /// </summary>
    public void StartDay(long now)
    {
        var known = Open.ToList();
        foreach (var kind in CoreObjectProxyManager.Instance.getStaticCoreObjects<Achievement>())
            if (kind.Type != EAchievementType.Daily && !known.Exists(task => task.Template == kind.SerialNumber)) Begin(Add(), kind, 0);
        // A reward of a kind that the sheet does not know any more would keep its place for ever.
        var dailies = known.Where(static task => task.Refresh > 0).ToLookup(task => Reward(task) is not null);
        var (kept, slots) = (dailies[true].ToList(), new Queue<AchievementEntity>(dailies[false]));
        // With a reward and done: of an earlier day.
        kept.ForEach(task => (task.Refresh, task.Done) = (Days.Tomorrow(now), true));
        var (choice, luck) = (DailyKinds(kept), new Rewards(world, player).NewLuck());
        for (var i = kept.Count; i < Dailies && choice.Count > 0; i++)
            Draw(slots.TryDequeue(out var slot) ? slot : Add(), Days.Tomorrow(now), choice, luck);
        Count("");
    }

    /// <summary>What can be asked for today beside these tasks.</summary>
    private List<Achievement> DailyKinds(IEnumerable<AchievementEntity> others) =>
        [.. CoreObjectProxyManager.Instance.getStaticCoreObjects<Achievement>()
            .Where(kind => kind.Type == EAchievementType.Daily && !others.Any(task => task.Template == kind.SerialNumber)
                && (kind.Condition != Upgrade || HasCardToUpgrade))];

    /// <summary>Not all of his cards are at their highest level.</summary>
    private bool HasCardToUpgrade => player.Cards.Any(static held =>
        Card.Resolve(held.Template) is { } card && !KSLimitDataCenter.IsLimit(card.ID) && card.LookupNextNum(held.Lv) is not null);

    private AchievementEntity Add()
    {
        var task = world.Changes.Add<AchievementEntity>(player);
        player.Account.Achievements = [.. player.Account.Achievements ?? [], task.ID];
        return task;
    }

    private static void Begin(AchievementEntity task, Achievement kind, int refresh) =>
        (task.Template, task.Level, task.Value, task.HasReward, task.Done, task.Refresh) = (kind.SerialNumber, 1, 0, false, false, refresh);

    /// <summary>Has the player do one of these today, and takes it out.</summary>
    private void Draw(AchievementEntity task, int refresh, List<Achievement> choice, Luck luck)
    {
        var kind = luck.Take(choice);
        Begin(task, kind, refresh);
        if (kind.Keyword != RandomDaily) return;
        var cards = player.Cards.Select(static held => Card.Resolve(held.Template)).OfType<Card>().ToList();
        var known = Array.FindAll(Wishes, wish => cards.Exists(card => wish.Value == (wish.Kind == "CR" ? card.Rarity : card.Type)));
        var (name, value) = luck.NextItem(known.Length > 0 ? known : Wishes);
        var wishes = RecordTexts.Json(player.Account, player.Account.AchievementRandom).Members().ToDictionary(static wish => wish.Name, static wish => (object)wish.Value);
        wishes[$"{kind.SerialNumber}"] = new object[] { 0, name, value };
        player.Account.AchievementRandom = JsonSerializer.Serialize(wishes);
    }

    private static void Reach(AchievementEntity task, Achievement kind, int value)
    {
        if (value == task.Value && (task.HasReward || value < Target(task))) return;
        task.Value = value;
        task.HasReward |= value >= kind.getAttribute($"Level{task.Level}").ToInt32();
    }

    private static int Target(AchievementEntity task) => Achievement.Resolve(task.Template)!.getAttribute($"Level{task.Level}").ToInt32();

    private int Figure(string name) => name switch
    {
        "trophy" => player.Account.HighestTrophy,
        "arena" => KSArenaConfigDataCenter.GetArena(player.Account.HighestTrophy),
        "cards" => player.Account.CardBackpack?.Length ?? 0,
        "level" => player.Account.Level,
        _ => 0,
    };

    private string Wish(Achievement kind) => WishOf(kind.SerialNumber) is { } wish ? $"{wish[1]}{wish[2]}" : "";

    private JsonElement? WishOf(int kind) => RecordTexts.Json(player.Account, player.Account.AchievementRandom)?.Member($"{kind}");
}
