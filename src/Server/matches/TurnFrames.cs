using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>Sends many turns at once. Those of a long match need several frames.</summary>
internal static class TurnFrames
{
    private const int LongestFrame = 60_000;

    public static void Send(Session to, int match, IReadOnlyList<KSLSActionList> turns)
    {
        var (part, bytes) = (new List<KSLSActionList>(), 0);
        foreach (var turn in turns)
        {
            var size = 1 + (turn.Count * sizeof(int));
            if (bytes + size > LongestFrame)
            {
                BattleDown.NetRecvMultiAction.Send(to.Net, new(match, part));
                (part, bytes) = ([], 0);
            }
            part.Add(turn);
            bytes += size;
        }
        BattleDown.NetRecvMultiAction.Send(to.Net, new(match, part));
    }
}
