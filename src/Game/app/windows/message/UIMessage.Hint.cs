namespace Quorvex.Game;

/// <summary>The floating hint, which comes and goes beside the box.</summary>
public sealed partial class UIMessage
{
    private const double HintSeconds = 2;
    private const float HintFrom = 430, HintTo = 400;

    [Slot] private UiNode m_HintRoot;
    [Slot] private Group m_HintGroup;
    [Slot] private Label m_HintText;
    [Slot] private Curve m_HintCurve;

    private TaskHandle? m_HintRoutine;

    /// <summary>Shows a short text for a moment; a new one starts anew.</summary>
    public void PopHint(string hintContent)
    {
        m_HintText.Text = hintContent;
        m_HintRoutine?.Stop();
        m_HintRoutine = StartTask(Hint());
    }

    private IEnumerator Hint()
    {
        m_HintRoot.Active = true;
        var start = Clock.Real;
        while (Clock.Real - start is var elapsed && elapsed < HintSeconds)
        {
            var value = m_HintCurve.At((float)(elapsed / HintSeconds));
            m_HintRoot.Position = new(0, float.Lerp(HintFrom, HintTo, Ease.Smooth(Math.Clamp(value, 0, 1))), 0);
            m_HintGroup.Alpha = value;
            yield return null;
        }
        m_HintRoot.Active = false;
    }
}
