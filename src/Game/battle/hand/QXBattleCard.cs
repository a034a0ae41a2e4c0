using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// A card on the table: in a slot of the hand, next, or set aside. This file holds how it lies, moves and is played; its other
/// files hold its face and what a finger does with it.
/// </summary>
public partial class QXBattleCard : Component, IPointerDown, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>At rest, about to be turned, turning, or held over the field.</summary>
    public enum State { Normal, TurnHint, Turning, Using }

    /// <summary>What becomes of a card that is let go: it glides back, is back at once, or stays where it is.</summary>
    public enum MoveOption { AnimateToOrigin, MoveToOrigin, Stays }

    private const double GlideTime = 0.1;

    private TaskHandle? m_MoveRoutine;
    private QXBattleCardSlot? m_Slot;
    private State m_State;
    private bool m_isHighlight, m_isDraggingOutside;

    /// <summary>Whose card it is, and in which slot. The slot changes when the cards move up.</summary>
    internal PlayerHand Hand { get; set; } = null!;
    public int Index { get; internal set; } = QXBattleCardSystem.INVALID_CARD_INDEX;

    // Permissions that the tutorial takes away and gives back.
    public bool Interactable { get; set; } = true;
    public bool AllowDrag { get; set; } = true;
    public bool AllowDeploy { get; set; } = true;
    public bool AllowTurn { get; set; } = true;

    /// <summary>Must accept the place of a play that can be paid, if there is one.</summary>
    public Func<Vector3, bool>? DeployFilter { get; set; }

    /// <summary>Puts another place in its stead, if there is one.</summary>
    public Func<Vector3, Vector3>? DeployModifier { get; set; }

    /// <summary>Runs after each turn.</summary>
    public Action? TurnAction { get; set; }

    /// <summary>The card was played and its action has not run yet.</summary>
    public bool Deploying { get; private set; }

    public State CurrentState
    {
        get => m_State;
        set
        {
            if (m_State == value)
                return;
            foreach (var trigger in Triggers)
                m_Animator.Reset(trigger);
            m_State = value;
            m_Animator.SetTrigger(Triggers[(int)value]);
        }
    }

    public bool Highlighted
    {
        get => m_isHighlight;
        internal set
        {
            if (m_isHighlight == value)
                return;
            m_isHighlight = value;
            m_Slot?.highlighted = value;
            if (value && Hand.IsOwn)
                Play(m_SelectSound);
        }
    }

    protected PlayerControl Control => Hand.Control;

    /// <summary>It can be touched: it is the viewer's own, at rest, not on its way to the field, and the match goes on.</summary>
    protected bool TakesInput => Interactable && Hand.IsControllable && Index < QXBattleCardSystem.INVALID_CARD_INDEX
        && m_State != State.Turning && !Deploying && !Control.IsBusy(Index) && Control.Sim.State != Battle.State.FINISH;

    /// <summary>Plays the card at a point of the field, or tells why not.</summary>
    public bool Deploy(Vector3 pos)
    {
        if (!Control.Accepts(Index))
        {
            OnDeployFailed();
            return false;
        }
        if (DeployFilter?.Invoke(pos) == false)
        {
            GiveBack();
            return false;
        }
        pos = DeployModifier?.Invoke(pos) ?? pos;
        Control.Deploy(Index, Control.Snap(Index, pos.X, pos.Z));
        Deploying = true;
        Lock(MoveOption.Stays);
        Play(m_DropSound);
        Hand.Hints.Played(this);
        return true;
    }

    /// <summary>Another card took this one along: it stays where it was dropped until the action has run.</summary>
    internal void FollowOther()
    {
        Deploying = true;
        Lock(MoveOption.Stays);
    }

    /// <summary>The action has run; the card is on its way to another slot.</summary>
    internal virtual void OnDeploySuccess()
    {
        Deploying = false;
        HideDeployHint();
        CurrentState = State.Normal;
        DiscardDrag(MoveOption.MoveToOrigin);
    }

    protected virtual void OnDeployFailed()
    {
        Refuse();
        GiveBack();
    }

    /// <summary>Tells that crystals are missing, and shakes the head.</summary>
    internal void Refuse()
    {
        if (!Hand.IsOwn)
            return;
        var text = QXLocalization.Get(KSGlobalString.BATTLE_RESOURCE_NOT_ENOUGH);
        Hand.Hud.Message.ShowMessage(QXBattleMessage.Animations.CrystalEmpty, text, text);
        m_Animator.SetTrigger("Refuse");
        Play(m_RefuseSound);
    }

    /// <summary>Puts the card back into its slot after a play that came to nothing.</summary>
    protected void GiveBack()
    {
        Deploying = false;
        HideDeployHint();
        CurrentState = State.Normal;
        DiscardDrag(MoveOption.AnimateToOrigin);
    }

    /// <summary>Shows the other side, and tells everybody.</summary>
    public void Turn()
    {
        Control.Turn(Index);
        DoTurn();
    }

    internal void DoTurn()
    {
        if (Hand.IsOwn)
            Play(m_TurnSound);
        HideDeployHint();
        CurrentState = State.Turning;
        TurnAction?.Invoke();
    }

    /// <summary>The turning animation calls this at its end; until then the card takes no input.</summary>
    public void PerformTurnCard()
    {
        Refresh();
        m_State = State.Normal;
    }

    public void Lock(MoveOption op)
    {
        Hand.Deselect(this);
        DiscardDrag(op);
    }

    /// <summary>Ends a drag that is under way, whoever drags.</summary>
    public void DiscardDragComplete()
    {
        m_DraggingData?.Dragged = null;
        m_DraggingData = null;
        DropDrag();
    }

    /// <summary>Back into the slot, unless the card is on its way already.</summary>
    private void DropDrag()
    {
        if (!Deploying && (m_isDraggingOutside || m_State is State.Using or State.TurnHint))
            GiveBack();
    }

    public void DiscardDrag(MoveOption op)
    {
        if (m_isDraggingOutside)
        {
            m_isDraggingOutside = false;
            m_Slot?.RestoreSiblingIndex();
            ShowMarks();
        }
        DoMove(op);
    }

    /// <summary>Lays the card into a slot, from where it is now or at once.</summary>
    public void SetSlot(QXBattleCardSlot? slot, MoveOption op)
    {
        if (m_Slot == slot)
            return;
        if (m_isHighlight && m_Slot is not null)
            m_Slot.highlighted = false;
        m_Slot = slot;
        if (slot is null)
            return;
        slot.highlighted = m_isHighlight;
        Node.SetParent(slot.m_CardContent, keepWorld: op != MoveOption.MoveToOrigin);
        DoMove(op);
    }

    public void MoveToOrigin()
    {
        m_MoveRoutine?.Stop();
        Place.Position = default;
        Place.LocalRotation = Quaternion.Identity;
        Place.LocalScale = Vector3.One;
    }

    public void AnimateToOrigin()
    {
        m_MoveRoutine?.Stop();
        if (IsActive)
            m_MoveRoutine = StartTask(Glide());
        else
            MoveToOrigin();
    }

    /// <summary>Trembles while the crystals are full: something should be played.</summary>
    public void Shake(bool enable) => m_Animator.Set("Shake", enable);

    private UiNode Place => (UiNode)Node;

    /// <summary>Slots differ in size: the card grows or shrinks on its way.</summary>
    private IEnumerator Glide()
    {
        var size = QXAnimator.TweenScale(Place, Vector3.One, GlideTime);
        var way = QXAnimator.TransformLocalTo(Place, Vector2.Zero, default, GlideTime);
        while (size.MoveNext() | way.MoveNext())
            yield return null;
    }

    private void DoMove(MoveOption op)
    {
        if (op == MoveOption.MoveToOrigin)
            MoveToOrigin();
        else if (op == MoveOption.AnimateToOrigin)
            AnimateToOrigin();
    }

    private static void Play(Sound? sound) => KSAudioManager.Instance?.PlaySound(sound);
}
