using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Takes matches of others to check. This client does not offer to, so none comes.</summary>
public static class MatchValidateServiceAgent
{
    private static void NetMatchValidatorRequest(MatchValidatorRequest request) { }
}
