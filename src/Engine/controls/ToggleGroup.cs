namespace Quorvex;

/// <summary>
/// Lets one of its toggles be on. Those below its node when it is created are members and stay so when moved; others join
/// by <see cref="Toggle.Group"/>.
/// </summary>
public sealed class ToggleGroup : Component
{
    /// <summary>A tap may switch the last one off; code always may.</summary>
    public bool AllowNone { get; set; }

    /// <summary>The first that is on.</summary>
    public Toggle? First
    {
        get
        {
            foreach (var toggle in Members)
                if (toggle is { IsOn: true, IsDestroyed: false })
                    return toggle;
            return null;
        }
    }

    internal List<Toggle> Members { get; } = [];

    /// <summary>Called after a member's own event.</summary>
    internal Action<Toggle>? SwitchedOn { get; set; }

    internal void SwitchOffAllBut(Toggle chosen, bool isSilent)
    {
        foreach (var toggle in Members.ToArray())
            if (toggle != chosen && toggle is { IsOn: true, IsDestroyed: false })
            {
                if (isSilent) toggle.SetSilently(false);
                else toggle.IsOn = false;
            }
    }

    protected override void OnCreate()
    {
        foreach (var toggle in Node.GetAllBelow<Toggle>(inactive: true))
            if (toggle.Group is null && toggle.Node.GetAbove<ToggleGroup>() == this)
                toggle.Group = this;
    }
}
