using System.Collections;

namespace Quorvex.Game;

/// <summary>What the server can ask of the program as a whole.</summary>
public sealed partial class QXModuleManager : IClientView
{
    /// <summary>Seconds until the player can close the message.</summary>
    private const float KickedTime = 2;

    void IClientView.Load(Modules module, BattleOrder? order) => LoadModule(module, order);

    IEnumerator? IClientView.Kicked() => QXClient.TransferUntil > Lookups.UnixNow ? null : UIMessage.Instance?.WaitClick(
        QXLocalization.Get(KSGlobalString.USER_KICK), QXLocalization.Get(KSGlobalString.CONFIRM), KickedTime, waitOthers: false);
}
