/*
 * Hands a buff's number straight to AutoGen.Buff.Resolve and keeps nothing itself.
 */
namespace Quorvex;

public static class KSBuffDataCenter
{
    public static AutoGen.Buff? GetData(int iID) => AutoGen.Buff.Resolve(iID);
}
