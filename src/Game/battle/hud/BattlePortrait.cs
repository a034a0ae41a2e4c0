using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The face of a player, the same as in the town. Who has no account bears that of his race.</summary>
public sealed class BattlePortrait : Component
{
    [Slot] private Portrait m_Own;

    /// <summary>One for each race.</summary>
    [Slot] private Node[] m_Races = [];

    public void Show(QXBattleData.Player player)
    {
        var account = player.Entry.AccID;
        m_Own.Node.Active = account != 0;
        m_Own.Show(account);
        for (var race = 0; race < m_Races.Length; race++)
            m_Races[race].Active = account == 0 && race == (int)player.Race;
    }
}
