namespace Quorvex.Game;

/// <summary>Chooses the language. Every screen is made anew in it.</summary>
[Window("LANG_WINDOW")]
public sealed class UILanguageWindow : UIAnimatedWindow
{
    [Slot] private UILanguageOption[] m_Options;

    /// <summary>Every language by its own name. Where the game has no texts in it, they are English.</summary>
    public static string NameOf(string locale) => AutoGen.String.Resolve(KSGlobalString.LANGUAGE_NAME) is not { } names ? ""
        : names.getAttribute(locale).ToString() is { Length: > 0 } name ? name : names.en_us;

    public override void OnAssignForeground()
    {
        ShowCurrent();
        base.OnAssignForeground();
    }

    protected override void OnCreate()
    {
        foreach (var option in m_Options)
        {
            option.m_Text.Text = NameOf(option.m_Key);
            option.m_Toggle.Changed.Add(isOn =>
            {
                if (isOn)
                    StartTask(CoLanguageChange(option.m_Key));
            });
        }
    }

    /// <summary>In silence: the player has not chosen it.</summary>
    private void ShowCurrent()
    {
        foreach (var option in m_Options)
            if (option.m_Key == QXLocalization.Instance.Locale)
                option.m_Toggle.SetSilently(true);
    }

    private IEnumerator CoLanguageChange(string locale)
    {
        if (locale == QXLocalization.Instance.Locale)
            yield break;
        var question = UIMessage.Ask(KSGlobalString.LANGUAGE_CHANGE);
        yield return question;
        if (!question.IsYes)
        {
            ShowCurrent();
            yield break;
        }
        Close();
        QXLocalization.Instance.Locale = locale;
        QXModuleManager.Instance?.LoadModuleOrTraining(QXModuleManager.Modules.LOBBY);
    }
}
