using System.Globalization;

namespace Quorvex.Game;

/// <summary>From here on links may lead the player through the lobby.</summary>
public sealed class GuideExecutionDeepLink : GuideExecution
{
    public override IEnumerator? OnStart()
    {
        UILobby.Instance?.RegisterDeepLink();
        return null;
    }
}

/// <summary>Shows the subscription once to a player who has stayed up long enough.</summary>
public sealed class GuideExecutionGotoSubscription : GuideExecution
{
    public override IEnumerator OnStart()
    {
        if (KSSubscriptionDataCenter.GetContent(AutoGen.ESubscriptionContent.GuideSubscription, checkExpire: false) is { } guide &&
            Prefs.Get(KSGlobalDefine.PLAYERPREFS_GUIDE_SUBSCRIPTION, 0) < 1 &&
            IsReached(QXClient.Account?.Trophy ?? 0, guide.Value1) &&
            IsReached(Prefs.Get(KSGlobalDefine.PLAYERPREFS_GUIDE_SUBSCRIPTION_BATTLE, 0), guide.Value2) &&
            UIShop.Instance is { } shop)
        {
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_GUIDE_SUBSCRIPTION, 1);
            UIGuideMachine.Introduce();
            yield return UIMessage.Tell(KSGlobalString.GUIDE_SUBSCRIPTION);
            shop.Drag2Subscription();
        }
    }

    private static bool IsReached(int value, string least) =>
        int.TryParse(least, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) && value >= number;
}
