using Quorvex.Battle;

namespace Quorvex.Game;

// What the module shows over the field.
public sealed partial class QXBattle
{
    [Slot(Optional = true)] private QXBattlePlayControl? m_GUIPlayControl;

    /// <summary>The way out of a battle that is played offline.</summary>
    [Slot(Optional = true)] private Node? m_GUISinglePlayControl;
    [Slot(Optional = true)] private UIBattleResult? m_GUIResult;
    [Slot(Optional = true)] private UIBattleOpening? m_GUIOpening, m_GUIOpening2v2;

    [Slot(Optional = true)] private UICardBrief? m_CardBrief;

    /// <summary>The viewer's, and the other side's.</summary>
    [Slot(Optional = true)] private QXBattleScoreBoard[] m_ScoreBoards = [];

    public QXBattleHUD Hud { get; private set; } = null!;
    public BattleHands Hands { get; private set; } = null!;
    public BattleNews News { get; private set; } = null!;
    public UnitBars Bars { get; private set; } = null!;
    public QXBattlePlayControl? playControl => m_GUIPlayControl;

    /// <summary>Tells what an own card does, if the finger stays on it.</summary>
    public void ShowBrief(QXBattleCard card, PointerEvent pointer)
    {
        if (!Data.IsOnlooking && card.Card is { } shown)
            m_CardBrief?.Assign(shown.Def.Record, shown.Level, (UiNode)card.Node, pointer);
    }

    public void HideBrief() => m_CardBrief?.Hide();

    /// <summary>Makes the HUD for this kind of battle, still hidden, behind all else on the module's canvas.</summary>
    private IEnumerator LoadHud()
    {
        var name = "battle/BATTLE_HUD" + (Data.IsReplay ? "_REVIEW" : Data.IsWatch ? "_WATCH" : "") + (Data.Is2v2 ? "_2V2" : "");
        if (ResourceBundle.Load<QXBattleHUD>(name) is not { } template)
            throw new InvalidOperationException($"the battle has no {name}");
        yield return null;
        Hud = template.Instantiate(Node);
        Hud.Node.Index = 0;
        Hud.Node.Active = false;
        Hud.RoadGoal = Hud.HomeGoal = 0;
        for (var seat = 0; seat < Data.PlayerCount; seat++)
            Hud.GetPlayerInforSet(new(seat))?.ResetContent(Data.Players[seat]);
        if (Hud.m_Emotes is not { } emotes)
            yield break;
        emotes.Initialize();
        emotes.interactible = false;
    }

    /// <summary>Lays out the hands. The field, its units' templates and its view must be there.</summary>
    /// <param name="field">Holds what stands on the field.</param>
    private IEnumerator LoadHands(Node field)
    {
        var rings = ResourceBundle.Load<KSTwoPairsManager>("battle/CARD_RANGES")!.Instantiate(field);
        yield return null;
        Hands = new(Hud, Sim, Clock.Controls, rings, field);
        yield return Hands.LayOut();
        News = new(Hud, Sim, m_ScoreBoards);
        Bars = new(Hud, Sim);
        Views.Add(Hands);
        Views.Add(News);
        Views.Add(Bars);
        if (Hud.m_Emotes is { } emotes)
            Views.Add(emotes);
    }

    /// <summary>Has all painted that will come up over the field, down to the result: frames of the match would be long for it.</summary>
    private IEnumerator PaintHud()
    {
        var (canvas, since) = (Node.GetAbove<Canvas>(), Quorvex.Clock.Real);
        UiNode[] parts = [.. Hud.Node.Children.Concat(Node.Children.Skip(1)).OfType<UiNode>()];
        foreach (var part in Hands.ShowDecks().Concat(parts))
        {
            canvas?.PaintAhead(part);
            if (Quorvex.Clock.Real - since < ClientBattleData.LoadingBudget) continue;
            yield return null;
            since = Quorvex.Clock.Real;
        }
    }

    private void ShowOpening() => (Data.Is2v2 ? m_GUIOpening2v2 : m_GUIOpening)?.Node.Active = true;

    /// <summary>The opening is over. Spectators get other controls than players.</summary>
    private void ShowHud()
    {
        Hud.m_Go?.Active = !Data.PlayAttribute.HasFlag(QXBattleData.Attribute.ConnectionResume);
        Hud.Node.Active = true;
        Hud.Refresh();
        Hud.m_Emotes?.interactible = !Data.IsOnlooking;
        m_GUISinglePlayControl?.Active = Data is { IsSingle: true, IsOnlooking: false } && m_Trainer is null;
        if (m_GUIPlayControl is not { } control)
            return;
        control.Node.Active = Data.IsOnlooking;
        control.EnableSpeedControl = Data.IsReplay;
        control.EnableView = true;
    }

    /// <summary>Ends the battle's picture; a tap there leads out.</summary>
    private void ShowResult()
    {
        Hud.Node.Active = false;
        Hands.PutDown();
        m_GUISinglePlayControl?.Active = false;
        foreach (var board in m_ScoreBoards)
            board.Node.Active = false;
        m_GUIResult?.Show();
    }
}
