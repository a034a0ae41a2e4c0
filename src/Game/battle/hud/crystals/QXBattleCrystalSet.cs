namespace Quorvex.Game;

/// <summary>The crystals of a player. While a card is dragged those that it costs are marked, once there are enough.</summary>
public sealed class QXBattleCrystalSet : Component
{
    [Slot(Optional = true)] private QXBattleCrystal[] m_Crystals = [];
    [Slot] private Label m_Label;

    /// <summary>With places for what is there and for what fits in.</summary>
    [Slot] private string m_LabelFormat = "{0}";
    [Slot(Optional = true)] private Node? m_FullEffect;
    [Slot(Optional = true)] private Sound? m_FullSound;

    private KSSERecord? m_FullSoundSE;
    private int m_Cost, shownWhole = -1;

    /// <summary>What the dragged card costs, 0 without one.</summary>
    public int m_CostToChange { get; set; }

    /// <param name="value">Crystals with the fraction that is growing.</param>
    /// <param name="isFull">No more will come.</param>
    public void Refresh(float value, bool isFull)
    {
        if (m_Cost != m_CostToChange && value >= m_CostToChange)
        {
            for (var i = m_Cost; i < m_CostToChange && i < m_Crystals.Length; i++)
                m_Crystals[i].Use();
            m_Cost = m_CostToChange;
        }
        for (var i = m_Cost; i < m_Crystals.Length; i++)
            m_Crystals[i].Ratio = Math.Clamp(value - i, 0, 1);

        var whole = (int)value;
        if (shownWhole != whole)
            m_Label.Text = Text.Format(m_LabelFormat, shownWhole = whole, m_Crystals.Length);
        ShowFull(isFull);
    }

    protected override void OnDeactivated() => ShowFull(false);

    private void ShowFull(bool isFull)
    {
        m_FullEffect?.Active = isFull;
        if (isFull && m_FullSoundSE is null && m_FullSound is not null)
            m_FullSoundSE = KSAudioManager.Instance?.PlaySound(m_FullSound, KSAudioManager.INFINITE_LOOP);
        if (isFull || m_FullSoundSE is null)
            return;
        KSAudioManager.Instance?.StopSound(m_FullSoundSE);
        m_FullSoundSE = null;
    }
}
