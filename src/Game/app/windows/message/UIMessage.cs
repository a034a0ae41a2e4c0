namespace Quorvex.Game;

/// <summary>
/// The one modal message box: errors, questions, please-wait texts. It stands in the module panel, above all windows and
/// not among them, and counts in real time: a battle may stand still below it. A box is hidden by the number
/// that showing it gave.
/// </summary>
public sealed partial class UIMessage : Component
{
    [Slot] private UIWindowFixed m_Dialog;
    [Slot] private Button m_Button, m_Button2;
    [Slot] private Label m_Content, m_ButtonContent, m_ButtonContent2;
    [Slot] private Image m_DialogImage;
    [Slot] private Node m_ProgressiveObject;
    [Slot] private Image m_ProgressiveFilledMask;
    [Slot] private Label m_ProgressiveInfoText;

    private bool m_Button1Clicked, m_Button2Clicked, isQuestion;
    private TaskHandle? m_ShowRoutine;
    private TextInput? typing;
    private int box;

    [Flags]
    public enum ButtonClicked { NONE = 0, BUTTON_1 = 1, BUTTON_2 = 2, BUTTON_1_2 = 3 }

    [Only] public static UIMessage? Instance { get; private set; }

    public bool isShown { get; private set; }

    /// <summary>Shows the bar of a download, with the box or without.</summary>
    public bool displayProgressive
    {
        get => m_ProgressiveObject.Active;
        set => m_ProgressiveObject.Active = value;
    }

    /// <summary>How full the bar is, from 0 to 1.</summary>
    public float fillAmount
    {
        get => m_ProgressiveFilledMask.Fill;
        set
        {
            m_ProgressiveFilledMask.Fill = value;
            m_ProgressiveInfoText.Text = $"{MathF.Round(Math.Clamp(value, 0, 1) * 100)}%";
        }
    }

    /// <summary>A box with one button; with none when it has no text.</summary>
    public int Show(string content, string? buttonContent)
    {
        var number = Open(content);
        Place(m_Button, m_ButtonContent, buttonContent);
        return number;
    }

    /// <summary>A question; <see cref="GetButtonClicked"/> tells the answer.</summary>
    public int Show2(string content, string? buttonContent, string? buttonContent2)
    {
        m_Button1Clicked = m_Button2Clicked = false;
        var number = Open(content);
        isQuestion = true;
        Place(m_Button, m_ButtonContent, buttonContent);
        Place(m_Button2, m_ButtonContent2, buttonContent2);
        return number;
    }

    /// <summary>A box without buttons that comes only if nothing hides it before: for waits that are mostly short.</summary>
    public int ShowDelayed(string content, float delayedSeconds)
    {
        DiscardPending();
        HideButtons();
        m_Content.Text = content;
        box++;
        m_ShowRoutine = StartTask(Later(delayedSeconds));
        return box;
    }

    /// <summary>Hides whatever the box shows.</summary>
    public void Hide()
    {
        DiscardPending();
        m_Dialog.Show = false; // the buttons fade with it, but take no more taps
        isShown = false;
        typing.Live()?.Focus();
        typing = null;
    }

    /// <summary>Hides this box, unless another has taken its place.</summary>
    public void Hide(int number)
    {
        if (number == box)
            Hide();
    }

    /// <summary>Escape: what was told has been read, and a question gets its second answer, which is the no. What only asks to wait stays.</summary>
    public void Dismiss()
    {
        if (m_Button2.Node.IsActive)
            Answer(ref m_Button2Clicked);
        else if (m_Button.Node.IsActive)
            Answer(ref m_Button1Clicked);
    }

    /// <summary>Nothing of the box is left, not even one that was still to come.</summary>
    public void Clear()
    {
        Hide();
        m_Content.Text = m_ButtonContent.Text = m_ButtonContent2.Text = "";
        m_DialogImage.Node.Active = false;
        m_DialogImage.Sprite = null;
    }

    /// <summary>Which buttons of the last question were clicked.</summary>
    public ButtonClicked GetButtonClicked() =>
        (m_Button1Clicked ? ButtonClicked.BUTTON_1 : 0) | (m_Button2Clicked ? ButtonClicked.BUTTON_2 : 0);

    protected override void OnCreate()
    {
        m_Button.Click.Add(() => Answer(ref m_Button1Clicked));
        m_Button2.Click.Add(() => Answer(ref m_Button2Clicked));
    }

    /// <summary>Enter gives the first answer, and a field behind the box waits until it has gone.</summary>
    protected override void OnFrame()
    {
        if (!isShown)
            return;
        if (TextInput.Focused is { } field)
        {
            typing = field;
            field.End();
        }
        if (!Keys.Accept)
            return;
        Keys.TakeAccept();
        if (m_Button.Node.IsActive)
            Answer(ref m_Button1Clicked);
    }

    private int Open(string content)
    {
        DiscardPending();
        HideButtons();
        isQuestion = false;
        m_Content.Text = content;
        m_Dialog.Show = true;
        isShown = true;
        return ++box;
    }

    private IEnumerator Later(float seconds)
    {
        yield return new KSWaitForSecondsRealtime(seconds);
        m_Dialog.Show = true;
        isShown = true;
    }

    /// <summary>Closing an error is no answer to the question whose place it has taken.</summary>
    private void Answer(ref bool flag)
    {
        flag |= isQuestion;
        current?.IsYes = GetButtonClicked() == ButtonClicked.BUTTON_1;
        if (isShown)
            Hide();
    }

    private void ShowPicture(Sprite? picture)
    {
        m_DialogImage.Sprite = picture;
        m_DialogImage.Node.Active = picture is not null;
    }

    private void DiscardPending()
    {
        current = null;
        m_DialogImage.Node.Active = false;
        m_ShowRoutine?.Stop();
        m_ShowRoutine = null;
    }

    private void HideButtons() => m_Button.Node.Active = m_Button2.Node.Active = false;

    private static void Place(Button button, Label label, string? text)
    {
        button.Node.Active = !string.IsNullOrEmpty(text);
        label.Text = text ?? "";
    }
}
