using System.Collections;

namespace Quorvex.Game;

/// <summary>Lets the player fight until a unit has fallen.</summary>
public sealed class TrainingWaitUnitDead : TrainingModule
{
    public override IEnumerator Run()
    {
        UnitView? target = null;
        yield return WaitFor(() => (target = m_Locator?.GetSingleObject()?.Get<UnitView>()) is not null);
        var runner = TrainingBehaviour.Instance;
        runner?.BlockRaycast = false;
        try
        {
            while (target.Live() is { Unit.IsDead: false })
                yield return null;
        }
        finally
        {
            runner?.BlockRaycast = true;
        }
        if (m_Delay > 0)
            yield return new Seconds(m_Delay);
        yield return Tell();
    }
}
