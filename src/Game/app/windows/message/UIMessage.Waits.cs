namespace Quorvex.Game;

/// <summary>Routines to wait for: they show a box, where asked to after the one that is shown, and end when it is closed.</summary>
public sealed partial class UIMessage
{
    public IEnumerator WaitClick(string content, string? buttonContent, bool waitOthers)
    {
        while (waitOthers && isShown)
            yield return null;
        Show(content, buttonContent);
        while (isShown)
            yield return null;
    }

    /// <summary>The button comes later, so that an error is read. If another box opened meanwhile, that one keeps its own.</summary>
    public IEnumerator WaitClick(string content, string? buttonContent, float showButtonDelay, bool waitOthers)
    {
        while (waitOthers && isShown)
            yield return null;
        var number = Show(content, null);
        try
        {
            yield return new KSWaitForSecondsRealtime(showButtonDelay);
        }
        finally
        {
            // Also when the module that tells it is left before: without a button the box would stay for good.
            if (isShown && number == box)
                Place(m_Button, m_ButtonContent, buttonContent);
        }
        while (isShown)
            yield return null;
    }

    public IEnumerator WaitClick2(string content, string? buttonContent, string? buttonContent2, bool waitOthers) =>
        WaitClick2(content, buttonContent, buttonContent2, null, waitOthers);

    public IEnumerator WaitClick2(string content, string? buttonContent, string? buttonContent2, Sprite? sprite, bool waitOthers)
    {
        while (waitOthers && isShown)
            yield return null;
        Show2(content, buttonContent, buttonContent2);
        ShowPicture(sprite);
        while (isShown)
            yield return null;
    }

    /// <summary>A text that goes by itself, also when the module that shows it is left before.</summary>
    public IEnumerator Show(string content, float seconds, bool waitOthers)
    {
        while (waitOthers && isShown)
            yield return null;
        var number = Show(content, null);
        try
        {
            yield return new KSWaitForSecondsRealtime(seconds);
        }
        finally
        {
            Hide(number);
        }
    }
}
