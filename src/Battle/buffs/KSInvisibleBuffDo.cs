namespace Quorvex.Battle;

/// <summary>Keeps the unit from being chosen as a target, and may hide it.</summary>
public sealed class KSInvisibleBuffDo : KSBuffDo
{
    private bool m_IsCloseView => Def.BuffCond1.Text == "2";

    internal override void BuffDo()
    {
        if (m_IsCloseView) Owner.SetVisible(false);
    }

    internal override void FinalDo()
    {
        if (m_IsCloseView) Owner.SetVisible(true);
    }
}
