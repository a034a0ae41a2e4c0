namespace Quorvex.Game;

/// <summary>The program as a whole: here the module manager, which knows neither client nor services nor battle, meets them.</summary>
public sealed class Application : Component, IClientView
{
    /// <summary>Starts the program's own objects in a running engine.</summary>
    /// <param name="serverFile">Where a server beside the program tells how to reach it, if there is one.</param>
    public static void Start(string? serverFile = null)
    {
        var node = new Node("APPLICATION");
        node.Add<KSAudioManager>();
        Services.Start(node);
        var manager = node.Add<QXModuleManager>();
        manager.Unloading.Add(QXClientBehaviour.Stop);
        manager.Restarting.Add(QXClient.Forget);
        manager.Restarting.Add(ClientBattleContent.Reset);
        node.Add<Application>();
        node.Keep();
        if (serverFile is not null)
            manager.StartTask(LocalServer.Find(serverFile, QXModuleManager.Settings));
    }

    void IClientView.Load(QXModuleManager.Modules module, BattleOrder? order) => QXModuleManager.Instance?.LoadModule(module, order);

    IEnumerator IClientView.Kicked()
    {
        var hasMoved = QXClient.TransferUntil > Lookups.UnixNow;
        yield return UIMessage.Fail(QXLocalization.Get(hasMoved ? KSGlobalString.ACCOUNT_MOVED : KSGlobalString.USER_KICK), KSGlobalString.CONFIRM);
        // Else the next log-in would fail, and tell it again.
        if (hasMoved) KSDataCache.Clear([KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE]);
    }

    protected override void OnCreate() => QXClient.Views.Add(this);

    protected override void OnDestroyed() => QXClient.Views.Remove(this);
}
