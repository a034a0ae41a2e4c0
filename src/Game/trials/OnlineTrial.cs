using System.Globalization;
using Quorvex.Battle;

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
        if (!isAutomatic || QXBattle.Instance is not { Clock: { Computers.Count: 0 } clock } || !QXBattleData.Instance.IsMatch) return;
        var own = QXBattleData.Instance.MainID.Index;
        clock.Computers.Add(new(clock.Controls, own, own ^ 1, new(40, 100), own));
    }

    /// <summary>Does at each entrance of the lobby what a click there would do.</summary>
    private IEnumerator Play()
    {
        while (true)
        {
            while (QXModuleManager.current is not UILobby || QXModuleManager.Loading is not { Node.Active: false })
                yield return null;
            yield return Choose();
            while (QXModuleManager.current is UILobby)
                yield return null;
        }
    }

    private IEnumerator Choose()
    {
        if (Enum.TryParse<MatchType>(wish, out var type) && Enum.IsDefined(type))
        {
            UILobby.Instance!.Match(type);
            yield break;
        }
        NetAsyncOperation request;
        if (wish == "replay")
        {
            var list = QXClient.GetGameRecordList(GameRecordListType.User, 0);
            yield return list;
            if (list.data is not { Length: > 0 } found || AutoGen.GameRecord.Resolve(found[0].ID) is not { } last) yield break;
            var record = QXClient.GetGameRecord(last);
            yield return request = record;
            if (!record.isError) QXModuleManager.Instance?.LoadModule(QXModuleManager.Modules.BATTLE, new ReplayOrder(record.data!));
        }
        else
        {
            request = QXClient.MatchResume(int.Parse(wish, CultureInfo.InvariantCulture), QXBattleData.Attribute.Watch);
            yield return request;
        }
        Log.Write($"[{nameof(OnlineTrial)}] {wish}: {request.error}");
    }
}
