namespace Quorvex.Battle;

/// <summary>What a rule closes, in short: whoever draws a zone needs no more.</summary>
/// <param name="Size">By the rule: the goals scored, or the way to go from a core. Less than 0 leaves nothing open.</param>
/// <param name="Middle">The cell of that core.</param>
public readonly record struct ZoneShape(KSGlobalEnum.CARD_DEPLOY_RULE Rule, int Size = 0, Byte2 Middle = default);
