namespace Quorvex.Game;

/// <summary>What the player can switch on and off, and the way to his account.</summary>
public sealed class UISettingWindow : UIAnimatedWindow
{
    [Slot] private Toggle m_MusicOnToggle, m_MusicOffToggle, m_SoundOnToggle, m_SoundOffToggle;
    [Slot] private Toggle mFilterClanChatOnToggle, mFilterClanChatOffToggle;
    [Slot] private Button m_LanguageButton, m_SubscriptionButton, m_TransferAccountButton;
    [Slot] private Label m_LanguageText, m_TermsText, m_IDText;

    protected override void OnCreate()
    {
        base.OnCreate();
        var audio = KSAudioManager.Instance;
        Bind(m_MusicOnToggle, m_MusicOffToggle, audio is not { skipPlayBGM: true }, SwitchMusic);
        Bind(m_SoundOnToggle, m_SoundOffToggle, audio is not { skipPlaySound: true }, SwitchSound);
        Bind(mFilterClanChatOnToggle, mFilterClanChatOffToggle, UIGuildChatTalk.IsFiltered, static isOn => UIGuildChatTalk.IsFiltered = isOn);
        m_LanguageText.Text = UILanguageWindow.NameOf(QXLocalization.Instance.Locale);
        m_LanguageButton.Click.Add(static () => UILobby.Instance?.ShowLanguageWindow());
        m_SubscriptionButton.Click.Add(static () => UILobby.Instance?.ShowSubscriptionStatusWindow());
        m_TransferAccountButton.Node.Active = KSGameConfigDataCenter.GConfig.AccountTransferEnable;
        m_TransferAccountButton.Click.Add(static () => UILobby.Instance?.ShowTransferAccountWindow());
        m_TermsText.LinkClick.Add(static _ => UILobby.Instance?.ShowUsertermWindow());

        var suffix = QXModuleManager.Settings.VersionSuffix;
        m_IDText.Text = $"ID: {-(QXClient.Account?.ID.ID ?? 0)}   Ver: {Platform.Version}" + (suffix.Length > 0 ? $" ({suffix})" : "");
    }

    /// <summary>Two toggles of one group. The player chooses by switching one of them on.</summary>
    private static void Bind(Toggle on, Toggle off, bool isOn, Action<bool> choose)
    {
        (isOn ? on : off).SetSilently(true);
        on.Changed.Add(now => Choose(now, true));
        off.Changed.Add(now => Choose(now, false));

        void Choose(bool now, bool wish)
        {
            if (now)
                choose(wish);
        }
    }

    // The stored keys tell what is off.
    private static void SwitchMusic(bool isOn)
    {
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_SKIPBGM, isOn ? "False" : "True");
        if (KSAudioManager.Instance is not { } audio)
            return;
        if (!isOn)
            audio.StopBGM();
        audio.skipPlayBGM = !isOn;
        if (isOn)
            UILobby.Instance?.PlayBGM();
    }

    private static void SwitchSound(bool isOn)
    {
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_SKIPSOUNDEFFECT, isOn ? "False" : "True");
        KSAudioManager.Instance?.skipPlaySound = !isOn;
    }
}
