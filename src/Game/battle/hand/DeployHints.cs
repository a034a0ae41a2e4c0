using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// What the field shows of the viewer's cards: what the chosen one would do under the finger, and its ghosts until it has been
/// played. In battles of two against two also what the partner is about to do.
/// </summary>
internal sealed class DeployHints
{
    private readonly QXBattleHUD hud;
    private readonly PlayerControl control;
    private readonly Dictionary<int, CardPreview> previews = [];
    private readonly Dictionary<QXBattleCard, QXDeployCardInfo> infos = [];
    private readonly List<UnitView> marked = [];
    private QXBattleCard? chosen;
    private CardDef? shown;
    private KSUnitRange? range;

    public DeployHints(QXBattleHUD hud, PlayerControl control, KSTwoPairsManager pairs, Node root)
    {
        (this.hud, this.control, Pairs) = (hud, control, pairs);
        foreach (var (id, card) in control.Sim.Data.LocalPlayer.DeckMap)
            if (card.Def.Type is KSGlobalEnum.CARD_TYPE.ARMY or KSGlobalEnum.CARD_TYPE.BUILDING)
                previews[id] = new(card.Def, control.Sim, root);
    }

    public KSTwoPairsManager Pairs { get; }

    /// <summary>Shows which cards the chosen one combines with; nothing without one.</summary>
    public void Show(QXBattleCard? card)
    {
        if (chosen == card && shown == card?.Card?.Def)
            return;
        if (chosen is not null)
            HideGround();
        (chosen, shown) = (card, card?.Card?.Def);
        Pairs.SetTwoPairs(shown);
    }

    /// <summary>Shows what a card would do at a point of the field.</summary>
    public void Show(QXBattleCard card, Vector3 pos)
    {
        if (card.Card is not { Def: var def })
            return;
        Pairs.Pointer = pos;
        if (def.Type is not (KSGlobalEnum.CARD_TYPE.RACE_SKILL or KSGlobalEnum.CARD_TYPE.COMMON_SKILL))
            QXBattleGridVisual.Instance?.ShowDeployHint(pos, control.Sim.Content.Unit(def.CallID));
        ShowRange(def.Record, pos);
        if (card.Index < QXBattleCardSystem.MAX_MAIN_CARD && hud.GetCrystalSet(control.Seat) is { } crystals)
            crystals.m_CostToChange = card.Cost;
        previews.GetValueOrDefault(def.ID)?.Show(pos);
        if (!infos.TryGetValue(card, out var info))
            infos[card] = info = hud.m_DeployCardInfo.Instantiate(hud.m_PointRoot2);
        info.Show(card, pos);
    }

    /// <summary>The card is on its way, or waits for a crystal: its price floats up, and its ghosts wait for the units.</summary>
    public void Played(QXBattleCard card)
    {
        HideGround();
        if (infos.Remove(card, out var info))
            info.Pay(card);
    }

    public void Hide(QXBattleCard card)
    {
        control.Hint(card.Index, null);
        if (chosen == card || chosen is null)
            HideGround();
        if (card.Card is { CardID: var id })
            previews.GetValueOrDefault(id)?.Hide();
        infos.GetValueOrDefault(card)?.Hide();
    }

    public void ShowPartner(QXBattleData.Card card, Vector3 pos)
    {
        if (hud.m_DeployHintCard is not { } ghost || ghost.Node.Parent is not UiNode parent || !ScreenPoint.TryFind(pos, parent, out var point))
            return;
        ghost.Node.Active = true;
        ghost.Show(card.CardID);
        ((UiNode)ghost.Node).Position = new(point, 0);
    }

    public void HidePartner() => hud.m_DeployHintCard?.Node.Active = false;

    private void ShowRange(AutoGen.Card card, Vector3 pos)
    {
        var reach = (float)card.PromptMaxRange;
        if (reach <= 0)
            return;
        range ??= Pairs.ShowUnitRange(reach, (float)card.PromptMinRange);
        range?.Node.WorldPosition = pos;
        Mark(pos, reach);
    }

    /// <summary>Lights up the other side's units that the card would reach.</summary>
    private void Mark(Vector3 pos, float reach)
    {
        Unmark();
        var units = control.Sim.Units.AliveAIs;
        for (var i = 0; i < units.Count; i++)
            if (units[i].Side != control.Seat.Side && UnitView.Of(units[i]) is { } view && IsWithin(units[i], pos, reach))
            {
                view.SetHintEnabled(true);
                marked.Add(view);
            }
    }

    private static bool IsWithin(KSQuorvexAI unit, Vector3 pos, float reach) =>
        Vector3.Distance(unit.Position.ToVector3() with { Y = 0 }, pos) <= reach + unit.Def.Template.Radius.ToFloat();

    private void Unmark()
    {
        foreach (var view in marked)
            if (!view.IsDestroyed)
                view.SetHintEnabled(false);
        marked.Clear();
    }

    private void HideGround()
    {
        QXBattleGridVisual.Instance?.HideDeployHint();
        if (range is not null)
            Pairs.HideUnitRange(range);
        range = null;
        Unmark();
        if (hud.GetCrystalSet(control.Seat) is { } crystals)
            crystals.m_CostToChange = 0;
    }
}
