namespace Battle.Tests;

/// <summary>A view that notes which skills were cast, in order.</summary>
internal sealed class SkillCues : IBattleView
{
    public List<int> Cast { get; } = [];

    void IBattleView.SkillCue(int skill, KSQuorvexAI? u, FVector3 at) => Cast.Add(skill);
}
