namespace Quorvex.Game;

/// <summary>What the player can switch on and off, and the way to his account.</summary>
[Window("SETTING_WINDOW")]
public sealed class UISettingWindow : UIAnimatedWindow
{
    private const float SearchTime = 1;

    [Slot] private Toggle m_MusicOnToggle, m_MusicOffToggle, m_SoundOnToggle, m_SoundOffToggle, mFilterClanChatOnToggle, mFilterClanChatOffToggle;
    [Slot] private Toggle m_FastLoginOnToggle, m_FastLoginOffToggle;
    [Slot] private UiNode m_FastLoginGroup;
    [Slot] private Button m_LanguageButton, m_SubscriptionStatusButton, m_SubsRestoreButton, m_TransferAccountButton, m_FastLoginInfoButton;
    [Slot] private Label m_LanguageText, m_SubsStatusText, m_TermsText, m_RenewalText, m_ReportText, m_IDText;
    [Slot] private Button m_RenameButton, m_CodeButton;

    /// <summary>A subscription can have ended since the last time.</summary>
    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        ShowSubscription();
    }

    protected override void OnCreate()
    {
        var audio = KSAudioManager.Instance;
        Bind(m_MusicOnToggle, m_MusicOffToggle, audio is not { skipPlayBGM: true }, SwitchMusic);
        Bind(m_SoundOnToggle, m_SoundOffToggle, audio is not { skipPlaySound: true }, SwitchSound);
        Bind(mFilterClanChatOnToggle, mFilterClanChatOffToggle, UIGuildChatTalk.IsFiltered, static isOn => UIGuildChatTalk.IsFiltered = isOn);
        if (Services.Games is not null)
            ShowQuickSignIn();
        m_LanguageText.Text = UILanguageWindow.NameOf(QXLocalization.Instance.Locale);
        m_LanguageButton.Click.Add(() =>
        {
            Close();
            UILobby.Instance?.ShowLanguageWindow();
        });
        this.Follow(ShowSubscription);
        m_SubscriptionStatusButton.Click.Add(static () => UILobby.Instance?.ShowSubscriptionStatusWindow());
        m_SubsRestoreButton.Click.Add(() => StartTask(CoRestoreSubscription()));
        m_RenewalText.LinkClick.Add(static _ => UILobby.Instance?.ShowRenewalDescWindow());
        var rules = KSGameConfigDataCenter.GConfig;
        m_TransferAccountButton.Node.Active = rules.AccountTransferEnable;
        m_TransferAccountButton.Click.Add(static () => UILobby.Instance?.ShowTransferAccountWindow());
        m_RenameButton.Click.Add(static () => UILobby.Instance?.ShowRenameWindow());
        m_CodeButton.Node.Active = rules.RedeemCodeEnable;
        m_CodeButton.Click.Add(static () => UILobby.Instance?.ShowRedeemCodeWindow());
        m_TermsText.LinkClick.Add(static _ => UILobby.Instance?.ShowUsertermWindow());
        m_ReportText.Node.Active = rules.AmericaMailTo is { Length: > 0 };
        m_ReportText.LinkClick.Add(_ => Platform.OpenAddress(Text.Format(rules.AmericaMailTo, QXClient.Account?.ID.ID ?? 0)));

        var suffix = QXModuleManager.Settings.VersionSuffix;
        m_IDText.Text = $"ID: {-(QXClient.Account?.ID.ID ?? 0)}   Ver: {Platform.Version}" + (suffix.Length > 0 ? $" ({suffix})" : "");
    }

    /// <summary>Whoever has none may have paid for one on another device.</summary>
    private void ShowSubscription()
    {
        var isSubscribed = UISubscriptionStatusWindow.IsSubscribed;
        m_SubsStatusText.Text = QXLocalization.Get(isSubscribed ? KSGlobalString.SUBSCRIPTION_RUNS : KSGlobalString.SUBSCRIPTION_NONE);
        (m_SubscriptionStatusButton.Node.Active, m_SubsRestoreButton.Node.Active) = (isSubscribed, !isSubscribed);
    }

    private static IEnumerator CoRestoreSubscription()
    {
        if (UILobby.Instance is not { } lobby)
            yield break;
        yield return UIMessage.Note(KSGlobalString.SUBSCRIPTION_SEARCH, SearchTime);
        if (KsIapHelper.CollectSubscription())
            lobby.BuyNTDShop_Pending();
        while (lobby.IsWorking)
            yield return null;
        if (!KsIapHelper.IsAnySubscriptionActive())
            UIMessage.Tell(KSGlobalString.SUBSCRIPTION_NOT_FOUND);
    }

    /// <summary>Only where the platform has accounts of its own.</summary>
    private void ShowQuickSignIn()
    {
        m_FastLoginGroup.Active = true;
        Bind(m_FastLoginOnToggle, m_FastLoginOffToggle, Services.SignsInFast, static isOn => Services.SignsInFast = isOn);
        m_FastLoginInfoButton.Click.Add(() => UILobby.Instance?.ShowGenericInfoWindow(
            KSGlobalString.SETTING_QUICK_SIGN_IN, KSGlobalString.SETTING_QUICK_SIGN_IN_INFO, (int)m_FastLoginGroup.Size.X / 2, (UiNode)m_FastLoginInfoButton.Node));
    }

    /// <summary>Two toggles of one group. The player chooses by switching one of them on.</summary>
    private static void Bind(Toggle on, Toggle off, bool isOn, Action<bool> choose)
    {
        on.SetSilently(isOn);
        off.SetSilently(!isOn);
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
