namespace Quorvex;

/// <summary>The active components that want one hook every frame, in the order of their creation.</summary>
internal sealed class HookList(Hook hook)
{
    private readonly List<Component> members = [];
    private Component[] walked = new Component[64];

    public void Add(Component component) => members.Insert(PlaceOf(component), component);

    public void Remove(Component component)
    {
        if (PlaceOf(component) is var place && place < members.Count && members[place] == component)
            members.RemoveAt(place);
    }

    /// <summary>Hooks may switch and destroy anything, so a copy is walked.</summary>
    public void Run()
    {
        var count = members.Count;
        if (count > walked.Length)
            walked = new Component[count * 2];
        members.CopyTo(walked);
        for (var i = 0; i < count; i++)
            if (walked[i].IsActive && (walked[i].HasStarted || hook == Hook.Animate))
                walked[i].Run(hook);
        Array.Clear(walked, 0, count);
    }

    private int PlaceOf(Component component)
    {
        var (low, high) = (0, members.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (members[middle].Serial < component.Serial) low = middle + 1;
            else high = middle;
        }
        return low;
    }
}
