namespace Quorvex.Game;

/// <summary>The ability of a player's race. It costs no crystals but time.</summary>
public abstract class QXRaceCard : QXBattleCard
{
    [Slot] private Label m_ReadyCountLabel;

    /// <summary>Shines while the card can be played.</summary>
    [Slot] private Node m_Hint;

    /// <summary>Fills up until the card is ready.</summary>
    [Slot] private Image m_Charge;

    private int shownCount = -1;

    public int curReadyCount => Hand.RaceState?.CurReadyCount ?? 0;
    public int maxReadyCount => Hand.RaceState?.MaxReadyCount ?? 0;
    public Node ReadyCountObject => m_ReadyCountLabel.Node;

    /// <summary>Takes a card of the hand that was dropped here, if the race can do that.</summary>
    public virtual bool OnDrop(QXBattleCard card) => false;

    /// <summary>There is something on the field that it works on.</summary>
    protected virtual bool HasUse => true;

    protected override void OnDeployFailed()
    {
        if (Hand.IsOwn)
            Hand.Hud.Message.ShowMessage(QXBattleMessage.Animations.Inoperative, QXLocalization.Get(KSGlobalString.BATTLE_DEPLOY_NOT_AVAILABLE));
        GiveBack();
    }

    protected override bool RayCast(Vector2 pixel, out Vector3 point)
    {
        var hit = FieldRay.Hit(pixel);
        point = hit?.Point ?? default;
        return hit is not null;
    }

    protected override void ShowReadiness()
    {
        if (Hand.RaceState is not { } state)
            return;
        m_Hint.Active = state.IsReady && !Deploying && HasUse;
        m_Charge.Fill = state.CDAmount >= state.CD || (maxReadyCount > 0 && curReadyCount >= maxReadyCount) ? 1
            : Math.Clamp((state.CDAmount / state.CD).ToFloat(), 0, 1);
        m_ReadyCountLabel.Node.Active = maxReadyCount > 0;
        if (shownCount == curReadyCount)
            return;
        shownCount = curReadyCount;
        m_ReadyCountLabel.Text = $"×{shownCount}";
    }
}
