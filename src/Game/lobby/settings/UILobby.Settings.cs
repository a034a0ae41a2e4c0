namespace Quorvex.Game;

/// <summary>Settings, and the way of an account to another device.</summary>
public sealed partial class UILobby
{
    /// <summary>Another account is on its way to this device.</summary>
    internal bool IsMoving { get; private set; }

    public void ShowSettingWindow() => DoWork(Open<UISettingWindow>(static window => window.Show()));
    public void ShowLanguageWindow() => DoWork(Open<UILanguageWindow>(static window => window.Show()));
    public void ShowTransferAccountWindow() => DoWork(Open<UITransferAccountWindow>(static window => window.Show()));
    public void ShowUsertermWindow() => DoWork(Open<UIUsertermWindow>(static window => window.Show()));

    /// <summary>This device plays the account of the code from now on.</summary>
    public void SetTransferCode(string text) => DoWork(Do_TransferCode(text));

    private IEnumerator Do_TransferCode(string text)
    {
        // Nobody gets back to the account that is here, unless he has a code of it, too.
        var question = UIMessage.Ask(KSGlobalString.TRANSFER_REPLACES);
        yield return question;
        if (!question.IsYes)
            yield break;

        IsMoving = true;
        var binding = Ask(() => QXClient.BindAccountTransferCode(text));
        yield return binding;
        IsMoving = false;
        if (binding.IsRefused(ClientErrors.BindAccountTransferCode))
            yield break;
        yield return QXClient.Disconnect();
        yield return UIMessage.Note(KSGlobalString.WAITING, WaitingTime);
        yield return GotoModule(QXModuleManager.Modules.INITIAL);
    }
}
