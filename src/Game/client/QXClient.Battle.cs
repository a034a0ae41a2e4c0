using System.Globalization;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>What crosses between a battle and its server.</summary>
public static partial class QXClient
{
    /// <summary>A confirmed turn.</summary>
    public static event Action<KSLSActionList>? OnReceiveAction;

    /// <summary>Several turns at once: of a match that is under way, or of a record.</summary>
    public static event Action<KSMultiLSActionList>? OnReceiveMultiAction;

    public static bool NetSendAction(KSLSActionList actions) => BattleUp.NetSendAction.Send(Net, actions);
    public static bool NetMatchAudienceAction(AudienceAction action) => Up.NetMatchAudienceAction.Send(Net, action);

    /// <summary>The turns of a record come before the answer that they belong to.</summary>
    private static void NetRecvMultiAction(KSMultiLSActionList iMultiActList)
    {
        if (OnReceiveMultiAction is { } battle) battle(iMultiActList);
        else if (aGetGameRecord?.data is { } record && record.MatchID == iMultiActList.MatchID) record.Turns.AddRange(iMultiActList.MultiActionList);
        else Log.Error($"[Quorvex] MatchID error: {iMultiActList.MatchID}");
    }

    private static void NetRecvAction(KSLSActionList iActList) => OnReceiveAction?.Invoke(iActList);

    private static void NetMatchOverAck(int iTrophyDiff, bool hasError, KSDropResult dropResult)
    {
        Log.Write($"[NetMatchOverAck] TrophyDiff={iTrophyDiff}");
        Tell(view => view.MatchOver(iTrophyDiff, hasError, dropResult));
        CountForGuide(iTrophyDiff);
    }

    /// <summary>The subscription is recommended to those who have won so much a number of times.</summary>
    private static void CountForGuide(int trophyDiff)
    {
        if (KSSubscriptionDataCenter.GetContent(AutoGen.ESubscriptionContent.GuideSubscription, checkExpire: false) is not { } guide ||
            Prefs.Get(KSGlobalDefine.PLAYERPREFS_GUIDE_SUBSCRIPTION, 0) >= 1 || Account is null ||
            !int.TryParse(guide.Value1, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var least) || trophyDiff + Account.Trophy < least)
            return;
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_GUIDE_SUBSCRIPTION_BATTLE, Prefs.Get(KSGlobalDefine.PLAYERPREFS_GUIDE_SUBSCRIPTION_BATTLE, 0) + 1);
    }

    private static void NetMatchPropertyChanged(BattleProperty property, int value)
    {
        if (property == BattleProperty.WatchCount) Tell(view => view.Watched(value));
    }

    private static void NetMatchRecvAudienceAction(AudienceAction action) => Tell(view => view.Cheered(action));

    private static void NetMatchPlayerConnectionStateChanged(byte playerID, byte state) => Tell(view => view.PlayerState(playerID, state));
}
