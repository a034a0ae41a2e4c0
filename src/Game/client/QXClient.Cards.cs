using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>Cards, and what is made of things.</summary>
public static partial class QXClient
{
    private static AsyncEventSimple? aCardEvolution, aSynthesis, aASA, aSale;
    private static AsyncEvent<List<KSLimitInfo>>? aGetLimitInfo;

    /// <summary>Raises a card's level; the number is the entity's, here and below.</summary>
    public static NetAsyncOperation CardEvolution(int cardID) => Ask(ref aCardEvolution, Up.NetCardEvolution.Send(Net, cardID));

    public static NetAsyncOperation ActivateSpecialAbility(int cardID) =>
        Ask(ref aASA, Up.NetActivateSpecialAbility.Send(Net, cardID));

    public static NetAsyncOperation Synthesis(SynthEvent synthEvent) => Ask(ref aSynthesis, Up.NetSynthesis.Send(Net, synthEvent));
    public static NetAsyncOperation Sale(Dictionary<CoreID, int> cid2Num) => Ask(ref aSale, Up.NetSale.Send(Net, cid2Num));
    public static NetAsyncOperation<List<KSLimitInfo>> GetLimitInfo() => Ask(ref aGetLimitInfo, Up.NetGetLimitInfo.Send(Net));

    private static void NetCardEvolutionAck(ErrorCode errorCode, Sync sync) => Settle(aCardEvolution, errorCode, sync);
    private static void NetActivateSpecialAbilityAck(ErrorCode errorCode, Sync sync) => Settle(aASA, errorCode, sync);
    private static void NetSynthesisAck(ErrorCode errorCode, Sync sync) => Settle(aSynthesis, errorCode, sync);
    private static void NetSaleAck(ErrorCode errorCode, Sync sync) => Settle(aSale, errorCode, sync);

    private static void NetGetLimitInfoAck(ErrorCode errorCode, List<KSLimitInfo> limits) =>
        Settle(aGetLimitInfo, errorCode, limits);
}
