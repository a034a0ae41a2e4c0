using System.Collections;

namespace Quorvex.Game;

/// <summary>What the server can ask of the program as a whole.</summary>
public sealed partial class QXModuleManager : IClientView
{
    private const int KickedText = 1500100181, RestartText = 1500100106;

    /// <summary>Seconds until the player can close the message.</summary>
    private const float KickedTime = 2;

    void IClientView.Load(Modules module) => LoadModule(module);

    IEnumerator? IClientView.Kicked() => UIMessage.Instance?.WaitClick(
        QXLocalization.Get(KickedText), QXLocalization.Get(RestartText), KickedTime, waitOthers: false);
}
