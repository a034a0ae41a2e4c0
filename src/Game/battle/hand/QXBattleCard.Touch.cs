namespace Quorvex.Game;

// What a finger does with the card: choose it, turn it with a stroke downwards, drag it onto the field.
public partial class QXBattleCard
{
    private const float TurnTremble = 3;

    private Vector2 m_PointerStart;
    private bool m_PointerAllowDrag;
    private PointerEvent? m_DraggingData;

    /// <summary>Where on the field the finger is.</summary>
    protected Vector3 m_DeployPosition { get; private set; }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        m_PointerAllowDrag = TakesInput && AllowDrag;
        if (!TakesInput)
            return;
        m_PointerStart = pointer.Position;
        Hand.Select(this);
        QXBattle.Instance?.ShowBrief(this, pointer);
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (!m_PointerAllowDrag || !TakesInput)
        {
            pointer.Dragged = null;
            return;
        }
        QXBattle.Instance?.HideBrief();
        if (ValidateDrag(pointer) && IsDesiredToTurn(pointer))
            CurrentState = State.TurnHint;
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!TakesInput || !ValidateDrag(pointer))
            return;
        if (m_State == State.TurnHint)
        {
            if (!IsDesiredToTurn(pointer))
            {
                CurrentState = State.Normal;
                return;
            }
            if (IsDraggingOutsideSlot(pointer))
            {
                // Released here it still turns.
                DiscardDrag(MoveOption.AnimateToOrigin);
                return;
            }
        }
        if (m_isDraggingOutside || !IsDesiredToTurn(pointer))
            OnDragInField(pointer);
        else
            CurrentState = State.TurnHint;
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (m_DraggingData is not null && m_DraggingData != pointer)
            return;
        m_DraggingData = null;
        if (!TakesInput || Hand.SelectedCard != this)
        {
            DropDrag();
            return;
        }
        switch (m_State)
        {
            case State.Using:
                OnEndDragInField(pointer);
                break;
            case State.TurnHint:
                Turn();
                break;
            case State.Normal when IsDraggingOutsideSlot(pointer):
                if (!Hand.DropOnRace(this, pointer))
                    OnDroppedBeside(pointer);
                break;
            default:
                DiscardDrag(MoveOption.AnimateToOrigin);
                break;
        }
    }

    /// <summary>A drag that begins on the field counts from the card.</summary>
    public void PointerToOrigin() => m_PointerStart = m_Slot?.m_CardContent.WorldRect.Center ?? default;

    /// <summary>The point of the field under the finger, if the card can be played there. Some cards only go onto others.</summary>
    protected virtual bool RayCast(Vector2 pixel, out Vector3 point)
    {
        var hit = FieldRay.Hit(pixel);
        point = hit?.Point ?? default;
        return hit is not null && m_Card is not null && m_Card.Def.DeployRule != KSGlobalEnum.CARD_DEPLOY_RULE.CARD;
    }

    protected virtual void OnDragInField(PointerEvent pointer)
    {
        if (AllowDeploy && RayCast(pointer.Position, out var point))
        {
            m_DeployPosition = point;
            CurrentState = State.Using;
            OnDragOutside(pointer);
            return;
        }
        HideDeployHint();
        CurrentState = State.Normal;
        if (IsDraggingOutsideSlot(pointer))
            OnDragOutside(pointer);
        else
            DiscardDrag(MoveOption.AnimateToOrigin);
    }

    protected virtual void OnEndDragInField(PointerEvent pointer)
    {
        if (RayCast(pointer.Position, out var point))
        {
            m_DeployPosition = point;
            UpdateDeployHint();
            Deploy(point);
        }
        else
            GiveBack();
    }

    /// <summary>It was let go where it cannot be played.</summary>
    protected virtual void OnDroppedBeside(PointerEvent pointer) => DiscardDrag(MoveOption.AnimateToOrigin);

    /// <summary>Shows on the field what the card would do there.</summary>
    protected virtual void ShowDeployHint(Vector3 pos) => Hand.Hints.Show(this, pos);

    protected virtual void HideDeployHint() => Hand.Hints.Hide(this);

    /// <summary>The hint jumps from cell to cell with the finger.</summary>
    private void UpdateDeployHint()
    {
        var place = DeployModifier?.Invoke(m_DeployPosition) ?? m_DeployPosition;
        var cell = Control.Snap(Index, place.X, place.Z);
        Control.Hint(Index, cell);
        ShowDeployHint(Control.Sim.Grid.GridToFPoint(cell).ToVector3());
    }

    private void OnDragOutside(PointerEvent pointer)
    {
        if (!m_isDraggingOutside)
        {
            m_isDraggingOutside = true;
            ShowMarks();
            m_Slot?.SetTop();
        }
        PlaceUnder(pointer);
    }

    private void PlaceUnder(PointerEvent pointer)
    {
        if (m_Slot is null || !m_Slot.m_CardContent.FromScreen(pointer.Position, out var place))
            return;
        m_MoveRoutine?.Stop();
        Place.Position = new(place, 0);
    }

    /// <summary>Only one finger drags the card, and only while it is the chosen one.</summary>
    private bool ValidateDrag(PointerEvent pointer)
    {
        if (m_DraggingData is not null && m_DraggingData != pointer)
        {
            pointer.Dragged = null;
            return false;
        }
        if (Hand.SelectedCard == this)
        {
            m_DraggingData = pointer;
            return true;
        }
        DiscardDragComplete();
        return false;
    }

    /// <summary>A stroke down rather than across.</summary>
    private bool IsDesiredToTurn(PointerEvent pointer)
    {
        var way = pointer.Position - m_PointerStart;
        return AllowTurn && HasTurn && Control.CanTurn(Index) && way.Y < TurnTremble && MathF.Abs(way.Y) > MathF.Abs(2 * way.X);
    }

    private bool IsDraggingOutsideSlot(PointerEvent pointer) => m_Slot is not null && !m_Slot.m_CardContent.Contains(pointer.Position);
}
