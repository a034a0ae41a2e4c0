using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Gives a renderer the colour of its unit's side: at every screen the own one is blue.</summary>
public abstract class TeamLook : Component
{
    [Slot] private UnitView m_AI;
    [Slot] private protected Renderer m_Renderer;

    /// <summary>Comes before all that changes the look for a while.</summary>
    public abstract void Wear();

    /// <summary>Only its own side knows a phantom while the match is played.</summary>
    private protected T Choose<T>(T blue, T red, T bluePhantom, T redPhantom)
    {
        var data = QXBattleData.Instance;
        var isPhantom = m_AI.Unit?.Def.Phantom == true;
        if (m_AI.Unit is null || m_AI.Unit.Side == data.MainSide) return isPhantom ? bluePhantom : blue;
        return isPhantom && data.IsReplay ? redPhantom : red;
    }

    /// <summary>Units were told by now; a preview has none.</summary>
    protected override void OnStart()
    {
        if (m_AI.Unit is null) Wear();
    }
}
