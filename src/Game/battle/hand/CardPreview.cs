using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Ghosts of the units that a card would bring, and of their mirror images across the field.</summary>
internal sealed class CardPreview
{
    private const string PreviewShader = "blue-preview";

    private readonly Node? DragModel, MirrorDragModel;

    public CardPreview(CardDef card, BattleSim sim, Node root)
    {
        DragModel = Make(card.CallID, card.Count, sim, root);
        MirrorDragModel = card.Record.MirrorPhantom > 0 ? Make(card.Record.MirrorPhantom, card.Count, sim, root) : null;
    }

    public void Show(Vector3 pos)
    {
        Show(DragModel, pos);
        Show(MirrorDragModel, pos with { X = -pos.X });
    }

    public void Hide()
    {
        foreach (var model in (ReadOnlySpan<Node?>)[DragModel, MirrorDragModel])
            model?.Active = false;
    }

    private static void Show(Node? model, Vector3 pos)
    {
        if (model is null)
            return;
        model.WorldPosition = pos;
        model.Active = true;
    }

    /// <summary>They stand as they would after a play in the first cell, counted from its middle.</summary>
    private static Node? Make(int id, int count, BattleSim sim, Node root)
    {
        if (sim.Content.Unit(id) is not { } unit || QXBattleData.Instance.GetPrefab<UnitView>(id) is not { } template)
            return null;
        var (side, origin) = (sim.Data.MainSide, sim.Grid.GridToFPoint(default));
        var holder = new Node("Preview") { Active = false };
        holder.SetParent(root);
        for (var i = 0; i < count; i++)
        {
            var place = count == 1 ? origin : KSAIFormation.GetPosition(origin, count, i, side);
            var copy = template.Instantiate(holder);
            copy.Node.LocalPosition = (KSBattleGrid.GetGridOffsetFPos(unit, place, side) - origin).ToVector3();
            copy.Node.Add<KSPreviewModel>().m_PreviewModelShader = PreviewShader;
        }
        return holder;
    }
}
