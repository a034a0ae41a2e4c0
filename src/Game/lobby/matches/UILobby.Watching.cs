using System.Collections;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Battles of others, and those of the past.</summary>
public sealed partial class UILobby
{
    /// <summary>Plays a recorded battle again.</summary>
    public void Replay(AutoGen.GameRecord? record)
    {
        if (record is not null)
            DoWork(Do_Replay(record));
    }

    /// <summary>Looks on while a player fights.</summary>
    /// <param name="matchId">His match; 0 for none.</param>
    /// <param name="viewAccountId">The battle is seen from his side.</param>
    public void Watch(int matchId, int viewAccountId)
    {
        if (matchId != 0)
            DoWork(Do_Watch(matchId, viewAccountId));
    }

    private IEnumerator Do_Replay(AutoGen.GameRecord record)
    {
        var data = QXBattleData.Instance;
        data.ResetReplay(ClientBattleContent.Current, record);
        var ask = Ask(
            () =>
            {
                // They come before the answer, and what a lost connection has cut off comes again.
                data.Record?.Turns.Clear();
                return QXClient.GetGameRecord(record);
            },
            Lost.Resend);
        yield return ask;
        if (ask.isError) PopLocalizedHint(KSGlobalString.MATCH_INVALID_RECORD);
        else yield return GotoModule(QXModuleManager.Modules.BATTLE);
    }

    private static IEnumerator Do_Watch(int matchId, int viewAccountId)
    {
        UIMessage.Instance?.Show(QXLocalization.Get(KSGlobalString.CONNECTING), null);
        QXBattleData.Instance.ViewAccountID = viewAccountId;
        // The match is entered as soon as the answer is there.
        var ask = Ask(() => QXClient.MatchResume(matchId, QXBattleData.Attribute.Watch));
        yield return ask;
        UIMessage.Instance?.Hide();
        if (ask.isError)
            ShowError(ClientErrors.MatchResume);
    }
}
