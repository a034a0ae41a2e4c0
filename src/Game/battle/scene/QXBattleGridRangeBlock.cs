namespace Quorvex.Game;

/// <summary>All cells within so many steps of one, drawn row by row.</summary>
public sealed class QXBattleGridRangeBlock : QXBattleGridBlock
{
    /// <summary>A row, to be copied.</summary>
    [Slot] private QXBattleGridBlock m_Row;

    private readonly List<QXBattleGridBlock> m_Blocks = new(16);

    /// <param name="length">0 is the middle cell alone; less is nothing.</param>
    public void SetRange(int length)
    {
        EnsureBlocks(2 * length + 1);
        for (var i = 0; i <= 2 * length; i++)
        {
            var reach = Math.Min(i, 2 * length - i);
            m_Blocks[i].SetRectangle(new(-reach, length - i), new(2 * reach + 1, 1));
        }
    }

    public void SetPosition(Vector2 position) => m_Transform.Position = new(position, 0);
    public void SetPosition(Byte2 cell) => SetPosition(new Vector2(cell.x, cell.y));

    private void EnsureBlocks(int count)
    {
        while (m_Blocks.Count < count)
            m_Blocks.Add(m_Row.Instantiate(m_Transform));
        for (var i = 0; i < m_Blocks.Count; i++)
            m_Blocks[i].Node.Active = i < count;
    }
}
