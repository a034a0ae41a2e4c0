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

    IEnumerator? IClientView.Kicked() =>
        QXClient.TransferUntil > Lookups.UnixNow ? null : UIMessage.Fail(QXLocalization.Get(KSGlobalString.USER_KICK), KSGlobalString.CONFIRM);

    protected override void OnCreate() => QXClient.Views.Add(this);

    protected override void OnDestroyed() => QXClient.Views.Remove(this);
}
