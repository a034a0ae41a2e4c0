namespace Quorvex.Game;

/// <summary>The stage of a match: its island, with what moves while the match opens.</summary>
public sealed class BattleSceneComponent : Component
{
    [Slot(Optional = true)] public Node? m_LightRoot;
    [Slot(Optional = true)] public ClipPlayer? m_IslandAnimation;

    /// <summary>By the number of the stage's centre, less one.</summary>
    [Slot] public ClipPlayer[] m_BridgesAnimation = [];
    [Slot(Optional = true)] public ClipPlayer? m_ExBridgeAnimation;

    // The music of the match, of its last minute with double crystals, and of extra time.
    [Slot(Optional = true)] public Sound? m_BattleBGM, m_BattleFinal60BGM, m_BattleExtraBGM;

    protected override void OnCreate()
    {
        foreach (var player in (ReadOnlySpan<ClipPlayer?>)[m_IslandAnimation, m_ExBridgeAnimation, .. m_BridgesAnimation])
            player?.PlayAutomatically = false;
    }
}
