using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Turns a unit's model into the still ghost that shows where a card would go. Added to a copy of the template.</summary>
public sealed class KSPreviewModel : Component
{
    /// <summary>Set right after the component was added.</summary>
    public string m_PreviewModelShader = "";

    protected override void OnCreate()
    {
        if (Node.Get<UnitView>() is not { } unit) return;
        if (unit.Figure is not { } figure) return;
        Node.LocalEulerAngles = new(0, UnitView.HeadingAtFirst(QXBattleData.Instance.MainSide, figure.IsBuilding), 0);
        (figure.Speed, figure.Time, figure.HasRing) = (0, 0, false);
    }

    protected override void OnStart()
    {
        if (m_PreviewModelShader.Length == 0) return;
        foreach (var renderer in Node.GetAllBelow<Renderer>())
        {
            if (renderer is Particles)
            {
                renderer.Node.Active = false;
                continue;
            }
            // Copies of its own: else one dragged card would recolour an army.
            foreach (var material in renderer.Materials)
                material.Shader = m_PreviewModelShader;
        }
    }
}
