namespace Quorvex.Game;

/// <summary>Lets the player fight until a unit has fallen.</summary>
public sealed class TrainingWaitUnitDead : TrainingModule
{
    public override IEnumerator Run()
    {
        UnitView? target = null;
        yield return WaitFor(() => (target = m_Locator?.GetSingleObject()?.Get<UnitView>()) is not null);
        yield return WaitFor(() => target.Live() is not { Unit.IsDead: false }, double.PositiveInfinity);
        yield return Delay();
        yield return Tell();
    }
}
