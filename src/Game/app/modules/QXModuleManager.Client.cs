using System.Collections;

namespace Quorvex.Game;

/// <summary>What the server can ask of the program as a whole.</summary>
public sealed partial class QXModuleManager : IClientView
{
    void IClientView.Load(Modules module, BattleOrder? order) => LoadModule(module, order);

    IEnumerator? IClientView.Kicked() =>
        QXClient.TransferUntil > Lookups.UnixNow ? null : UIMessage.Fail(QXLocalization.Get(KSGlobalString.USER_KICK), KSGlobalString.CONFIRM);
}
