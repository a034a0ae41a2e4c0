using System.Collections;
using System.Globalization;

namespace Quorvex.Game;

/// <summary>
/// Plays at the server without the lobby's windows, for trying things out. --match says what: a kind of match such as
/// NormalGame2v2, the number of a running one to watch it, or "replay" for the player's last one. With --auto the computer
/// plays the own seat.
/// </summary>
public sealed class OnlineTrial : Component
{
    private string wish = "";
    private bool isAutomatic;

    public static void Start(string[] args)
    {
        if (args.SkipWhile(word => word != "--match").ElementAtOrDefault(1) is not { } wish) return;
        var trial = new Node(nameof(OnlineTrial)).Add<OnlineTrial>();
        (trial.wish, trial.isAutomatic) = (wish, args.Contains("--auto"));
        trial.Node.Keep();
        QXModuleManager.SkipTutorial();
    }

    protected override void OnStart() => StartTask(Play());

    protected override void OnFrame()
    {
        if (!isAutomatic || QXBattle.Instance is not { Clock: { Computers.Count: 0 } clock } || !QXBattle.Data.IsMatch) return;
        var own = QXBattle.Data.MainID.Index;
        clock.Computers.Add(new(clock.Controls, own, own ^ 1, new(40, 100), own));
    }

    /// <summary>Does at each entrance of the lobby what start-up and a click there will do.</summary>
    private IEnumerator Play()
    {
        while (true)
        {
            while (QXModuleManager.current is not UILobby || QXModuleManager.Settings.LobbyAddress.Port == 0)
                yield return null;
            yield return LogIn();
            var resume = QXClient.MatchResume(0, Quorvex.Battle.QXBattleData.Attribute.ConnectionResume);
            yield return resume;
            if (resume.isError) yield return Choose();
            while (QXModuleManager.current is UILobby)
                yield return null;
        }
    }

    private static IEnumerator LogIn()
    {
        yield return QXClient.Reconnect(QXModuleManager.Settings.LoginAddress);
        if (Prefs.Get(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE).Length == 0) yield return QXClient.GetRCode();
        yield return QXClient.MemberLogin();
        yield return QXClient.Reconnect(QXModuleManager.Settings.LobbyAddress);
        yield return QXClient.Login();
        var player = QXClient.GetPlayerInfo();
        yield return player;
        Log.Write($"[{nameof(OnlineTrial)}] log-in: {player.error}, {QXClient.Account?.Trophy} trophies");
    }

    private IEnumerator Choose()
    {
        NetAsyncOperation request;
        if (wish == "replay")
        {
            var list = QXClient.GetGameRecordList(GameRecordListType.User, 0);
            yield return list;
            if (list.data is not { Length: > 0 } found || AutoGen.GameRecord.Resolve(found[0].ID) is not { } last) yield break;
            ClientBattleData.Current.ResetReplay(ClientBattleContent.Current, last);
            request = QXClient.GetGameRecord(last);
            yield return request;
            if (!request.isError) QXModuleManager.Instance?.LoadModule(QXModuleManager.Modules.BATTLE);
        }
        else
        {
            request = int.TryParse(wish, CultureInfo.InvariantCulture, out var number)
                ? QXClient.MatchResume(number, Quorvex.Battle.QXBattleData.Attribute.Watch)
                : QXClient.MatchRequest(Enum.Parse<MatchType>(wish));
            yield return request;
        }
        Log.Write($"[{nameof(OnlineTrial)}] {wish}: {request.error}, match {QXBattle.Data.ServerInfo.MatchID}");
    }
}
