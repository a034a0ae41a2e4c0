using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Shows who plays, while the camera flies in. It goes when its animation says so.</summary>
public sealed class UIBattleOpening : Component
{
    /// <summary>By place on the screen.</summary>
    [Slot] private UIBattleOpeningPlayer[] m_Players = [];
    [Slot] private bool m_Destroy;

    protected override void OnCreate()
    {
        var data = QXBattleData.Instance;
        for (var seat = 0; seat < data.PlayerCount; seat++)
            if (QXBattleHUD.ConvertPlayerIDToArrayIndex(new(seat)) is var place && place < m_Players.Length)
                m_Players[place].ResetContent(data.Players[seat]);
    }

    protected override void OnFrame()
    {
        if (m_Destroy)
            Node.Destroy();
    }
}
