namespace Quorvex.Game;

// What the module shows over the field.
public sealed partial class QXBattle
{
    [Slot(Optional = true)] private QXBattlePlayControl? m_GUIPlayControl;
    [Slot(Optional = true)] private UIBattleResult? m_GUIResult;
    [Slot(Optional = true)] private QXBattleScoreBoard[] m_ScoreBoards = [];

    public QXBattleHUD Hud { get; private set; } = null!;
    public BattleHands Hands { get; private set; } = null!;
    public QXBattlePlayControl? playControl => m_GUIPlayControl;

    /// <summary>Loads the HUD for this kind of battle and lays it behind all that the module's own canvas shows.</summary>
    private void LoadHud()
    {
        var name = "battle/BATTLE_HUD" + (Data.IsReplay ? "_REVIEW" : Data.IsWatch ? "_WATCH" : "") + (Data.Is2v2 ? "_2V2" : "");
        if (ResourceBundle.Load<QXBattleHUD>(name) is not { } template)
        {
            Log.Error($"the battle has no {name}");
            return;
        }
        Hud = template.Instantiate(Node);
        Hud.Node.Index = 0;
        Hud.Node.Active = false;
        Hud.RoadGoal = Hud.HomeGoal = 0;
        for (var seat = 0; seat < Data.PlayerCount; seat++)
            Hud.GetPlayerInforSet(new(seat))?.ResetContent(Data.Players[seat]);
    }
}
