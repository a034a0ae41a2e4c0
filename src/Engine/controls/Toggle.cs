namespace Quorvex;

/// <summary>A switch, a tab, or a plain mark that code sets.</summary>
public sealed class Toggle : Control
{
    private bool isOn;
    private Node? mark;
    private ToggleGroup? group;

    /// <summary>Set by a tap or by code.</summary>
    public bool IsOn { get => isOn; set => Set(value, isSilent: false); }

    /// <summary>A node that is shown while this is on, such as a check mark or a page.</summary>
    public Node? Mark
    {
        get => mark;
        set
        {
            mark = value;
            ShowMark();
        }
    }

    /// <summary>The group in which only one is on.</summary>
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            if (group == value)
                return;
            group?.Members.Remove(this);
            group = value;
            group?.Members.Add(this);
        }
    }

    /// <summary>Tells the new value. In a group the others are off by then, and have told so.</summary>
    public Signal<bool> Changed { get; } = new();

    /// <summary>Sets it without telling anybody; in a group the others go off in silence too.</summary>
    public void SetSilently(bool value) => Set(value, isSilent: true);

    private protected override bool IsChosen => isOn;

    private protected override void OnClick(PointerEvent pointer)
    {
        if (!isOn || group is null || group.AllowNone)
            IsOn = !isOn;
    }

    protected override void OnCreate() => ShowMark();

    protected override void OnDestroyed() => Group = null;

    private void Set(bool value, bool isSilent)
    {
        if (isOn == value)
            return;
        isOn = value;
        ShowMark();
        if (!IsCreated) // a template or copy in the making
            return;
        if (value)
            group?.SwitchOffAllBut(this, isSilent);
        if (!isSilent && isOn == value)
        {
            Changed.Raise(value);
            if (value)
                group?.SwitchedOn?.Invoke(this);
        }
    }

    private void ShowMark()
    {
        if (mark.Live() is { } shown)
            shown.Active = isOn;
    }
}
