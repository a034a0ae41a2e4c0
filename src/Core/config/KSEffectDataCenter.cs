/*
 * Looks up an effect by number; callers must handle null.
 */
namespace Quorvex;

public static class KSEffectDataCenter
{
    public static AutoGen.Effect? GetData(int iID) => AutoGen.Effect.Resolve(iID);
}
