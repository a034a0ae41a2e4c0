namespace Quorvex;

/// <summary>The active components that want one hook every frame, in the order of their creation.</summary>
internal sealed class HookList(Hook hook)
{
    private readonly List<Component> members = [];
    private Component[] walked = new Component[64];

    public void Add(Component component)
    {
        var place = members.Count;
        while (place > 0 && members[place - 1].Serial > component.Serial)
            place--;
        members.Insert(place, component);
    }

    public void Remove(Component component) => members.Remove(component);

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
}
