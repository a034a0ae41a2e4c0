using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// The overlay on the cells of the field: where the dragged card would land, which cells are closed to the chosen one, and
/// where buildings stand. The own control reckons the zone; this draws it.
/// </summary>
public sealed class QXBattleGridVisual : Component, IBattleView
{
    private const float HintLift = -.2f;

    [Slot] private UiNode m_DefenceRoot, m_GuardRoot;

    /// <summary>By the crowns of the own side: what is closed to it.</summary>
    [Slot] private UiNode[] m_DefenceZones = [];
    [Slot] private QXBattleGridRangeBlock m_GuardZone;
    [Slot] private UiNode m_BlockRoot, m_BlockTemplate, m_DeployHint, m_DeployFrame;

    private readonly List<(Byte2 position, UiNode rect)> m_Blocks = new(8);
    private ZoneShape m_Shown;

    [Only] public static QXBattleGridVisual? Instance { get; private set; }

    private static ClientBattleData Data => QXBattleData.Instance;

    /// <summary>Turns the zones to the own side.</summary>
    public void SetSide(int side) => m_DefenceRoot.LocalEulerAngles = new(0, 0, side == 1 ? 180 : 0);

    /// <summary>Marks the cell under a point of the field.</summary>
    /// <param name="building">Marks all cells that this unit would take there, if it is a building.</param>
    public void ShowDeployHint(Vector3 position, UnitDef? building = null)
    {
        if (QXBattle.Instance?.Sim.Grid.PointToGrid(position.X, position.Z) is not { } cell) return;
        m_DeployHint.Position = new(cell.x + .5f, cell.y + .5f, HintLift);
        m_DeployHint.Active = true;
        var (width, height) = building?.Template.Grid is { } size ? (size.Width, size.Height) : (1, 1);
        var (minX, minY, maxX, maxY) = KSBattleGrid.GetGridMinMax(cell, width, height, Data.MainSide);
        m_DeployFrame.Position = new((minX + maxX) / 2f - cell.x, (minY + maxY) / 2f - cell.y, 0);
        m_DeployFrame.Size = new(width, height);
    }

    public void HideDeployHint() => m_DeployHint.Active = false;

    /// <summary>Shows what a rule closes to the own cards, and the cells that are taken anyway. Some rules close nothing.</summary>
    public void Show(ZoneShape zone)
    {
        m_Shown = zone;
        var (isNormal, isGuard) = (zone.Rule == KSGlobalEnum.CARD_DEPLOY_RULE.NORMAL, zone.Rule == KSGlobalEnum.CARD_DEPLOY_RULE.DEVIL_ARMY);
        (m_DefenceRoot.Active, m_GuardRoot.Active, m_BlockRoot.Active) = (isNormal, isGuard, isNormal || isGuard);
        if (isNormal)
            for (var i = 0; i < m_DefenceZones.Length; i++)
                m_DefenceZones[i].Active = i == zone.Size;
        if (!isGuard) return;
        m_GuardZone.SetRange(zone.Size);
        m_GuardZone.SetPosition(zone.Middle);
    }

    public void AddBlock(Byte2 min, Byte2 max)
    {
        var block = (UiNode)m_BlockTemplate.Instantiate(m_BlockRoot);
        (block.Position, block.Size) = (new(min.x, min.y, 0), new(max.x - min.x + 1, max.y - min.y + 1));
        m_Blocks.Add((min, block));
    }

    public void RemoveBlock(Byte2 position)
    {
        if (m_Blocks.FindIndex(block => block.position == position) is not (>= 0 and var at)) return;
        m_Blocks[at].rect.Destroy();
        m_Blocks.RemoveAt(at);
    }

    public void Rebuild(BattleSim s)
    {
        while (m_Blocks is [var (position, _), ..])
            RemoveBlock(position);
        foreach (var unit in s.Units.OnField)
            if (unit.Cells is var (min, max)) AddBlock(min, max);
    }

    void IBattleView.BlockAdded(Byte2 min, Byte2 max) => AddBlock(min, max);
    void IBattleView.BlockRemoved(Byte2 min) => RemoveBlock(min);

    protected override void OnStart()
    {
        SetSide(Data.MainSide);
        m_DefenceRoot.Active = m_GuardRoot.Active = m_BlockRoot.Active = m_DeployHint.Active = false;
    }

    /// <summary>Only who plays here chooses cards, and none once the match is decided.</summary>
    protected override void OnLateFrame()
    {
        if (QXBattle.Instance is not { } battle || battle.Clock.Controls.ElementAtOrDefault(Data.MainID.Index) is not { IsLocalHuman: true } own)
            return;
        var zone = battle.Sim.State == State.FINISH ? default : own.Zone.Shape;
        if (zone != m_Shown) Show(zone);
    }
}
