namespace Quorvex.Game;

/// <summary>A number that goes up and down in steps, again and again while a button is held.</summary>
public sealed class UIStepper : Component
{
    [Slot] private UIRepeatButton m_Less, m_More;
    [Slot] private Label m_ValueText;

    private int value, max;

    public int Value => value;

    /// <summary>Where the way down ends, from the next <see cref="Set"/> on.</summary>
    public int Least { get; set; }

    /// <summary>Makes the text of a value; its number without one.</summary>
    public Func<int, string>? Format { get; set; }

    /// <summary>By the player.</summary>
    public Signal Changed { get; } = new();

    /// <summary>Begins at 0.</summary>
    public void Reset(int most)
    {
        value = 0;
        SetMost(most);
    }

    /// <summary>Keeps what was chosen, if that is still possible.</summary>
    public void SetMost(int most)
    {
        max = Math.Max(0, most);
        Set(value);
    }

    public void Set(int wanted)
    {
        value = Math.Clamp(wanted, Math.Min(Least, max), max);
        m_ValueText.Text = Format?.Invoke(value) ?? Text.Of($"{value:N0}");
        Turn(m_Less, value > Least);
        Turn(m_More, value < max);
    }

    public void SetMax()
    {
        Set(max);
        Changed.Raise();
    }

    protected override void OnCreate()
    {
        m_Less.onClick.Add(() => Step(-1));
        m_More.onClick.Add(() => Step(1));
    }

    private void Step(int way)
    {
        Set(value + way);
        Changed.Raise();
    }

    private static void Turn(UIRepeatButton button, bool isOn)
    {
        button.interactable = isOn;
        button.Node.Get<Button>()?.Interactable = isOn;
    }
}
