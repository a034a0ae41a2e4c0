using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>A player's face in a battle. Without an account he wears that of his race.</summary>
public sealed class BattlePortrait : Component
{
    [Slot] private Portrait m_Known;

    /// <summary>One for each race.</summary>
    [Slot] private Node[] m_Faces = [];

    public void Show(QXBattleData.Player player)
    {
        var account = player.Entry.AccID;
        m_Known.Node.Active = account != 0;
        m_Known.Show(account);
        for (var race = 0; race < m_Faces.Length; race++)
            m_Faces[race].Active = account == 0 && race == (int)player.Race;
    }
}
