using AutoGen;

namespace Quorvex.Server;

/// <summary>
/// Reckons what an order of syntheses takes and makes, before anything changes. Its steps come in any order, and what one
/// makes another may use up.
/// </summary>
public sealed class Workshop(Player player)
{
    private const int MostSteps = 100, MostThings = 10_000;

    private readonly Dictionary<CoreID, long> stock = [];

    public long Gold { get; private set; }

    /// <summary>By how much the player's things change, by what they are.</summary>
    public IEnumerable<KeyValuePair<CoreID, long>> Difference =>
        stock.Select(kind => KeyValuePair.Create(kind.Key, kind.Value - player.CountOf(kind.Key))).Where(kind => kind.Value != 0);

    public ErrorCode Plan(SynthEvent order)
    {
        var steps = order.Operators;
        if (steps.Count is 0 or > MostSteps || order.EntityIDs.Count > 2 * MostSteps || steps.Any(step => step.NumTarget is < 1 or > MostThings))
            return ErrorCode.ERROR_SYNTHESIS_MORE_NUMBER;
        var kinds = order.EntityIDs.ConvertAll(id => id == CoreID.Empty ? null : player.KindOf(id));
        if (Name(kinds, steps) is not ErrorCode.SUCCEED and var fault) return fault;

        // What is still to be made cannot be used yet.
        for (var left = steps.ToList(); left.Count > 0;)
        {
            var next = left.FindIndex(step => !left.Exists(other => kinds[other.IndexOfTarget] == kinds[step.IndexOfSource]));
            if (next < 0) return ErrorCode.ERROR_SYNTHESIS_TARGET_NOT_FOUND;
            var result = Make(kinds[left[next].IndexOfSource]!.Value, kinds[left[next].IndexOfTarget]!.Value, left[next].NumTarget);
            if (result != ErrorCode.SUCCEED) return result;
            left.RemoveAt(next);
        }
        return ErrorCode.SUCCEED;
    }

    /// <summary>A thing that the player does not have yet is known by what it is made of.</summary>
    private static ErrorCode Name(List<CoreID?> kinds, List<SynthEvent.SynthOperator> steps)
    {
        var unknown = steps.ToList();
        while (unknown.Count > 0)
        {
            var next = unknown.FindIndex(step => kinds.ElementAtOrDefault(step.IndexOfSource) is not null);
            if (next < 0) return ErrorCode.ERROR_SYNTHESIS_ITEM_NOT_FOUND;
            var (source, place) = (kinds[unknown[next].IndexOfSource]!.Value, unknown[next].IndexOfTarget);
            if (TargetOf(source) is not { } target || (uint)place >= (uint)kinds.Count || (kinds[place] ?? target) != target)
                return ErrorCode.ERROR_SYNTHESIS_TARGET_NOT_FOUND;
            kinds[place] = target;
            unknown.RemoveAt(next);
        }
        return ErrorCode.SUCCEED;
    }

    private static CoreID? TargetOf(CoreID source) =>
        source.Category == Item.Category && Item.Resolve(source.ID) is { SynthesisCount: > 0 } item &&
        CoreID.FromCombined(item.SynthesisTarget) is var target && target != CoreID.Empty ? target : null;

    private ErrorCode Make(CoreID source, CoreID target, int count)
    {
        // Nobody has a limited card twice.
        if (KSLimitDataCenter.IsLimit(target) && (count > 1 || player.Cards.Any(card => card.Template == target.ID)))
            return ErrorCode.ERROR_SYNTHESIS_MORE_NUMBER;
        var item = Item.Resolve(source.ID)!;
        var left = Stock(source) - ((long)count * item.SynthesisCount);
        if (left < 0) return ErrorCode.ERROR_SYNTHESIS_ITEM_NOT_ENOUGH;
        stock[source] = left;
        stock[target] = Stock(target) + count;
        Gold += (long)count * item.SynthesisCost;
        return ErrorCode.SUCCEED;
    }

    private long Stock(CoreID kind) => stock.TryGetValue(kind, out var count) ? count : player.CountOf(kind);
}
