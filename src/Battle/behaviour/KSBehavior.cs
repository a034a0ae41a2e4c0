namespace Quorvex.Battle;

/// <summary>
/// A logic of a state. The template holds one of each, made from units.json: its public init properties are the keys there.
/// Every unit gets a copy of its own, so lists and other objects are made in <see cref="Register"/>, never in an initialiser.
/// </summary>
public abstract class KSBehavior
{
    /// <summary>Disabled logics are passed over.</summary>
    public bool Enabled { get; internal set; } = true;
    [Cache] public KSState m_State { get; private set; } = null!;

    /// <summary>The unit is set up, except for its place in the manager: time to read its attributes.</summary>
    internal virtual void Register(KSQuorvexAI unit, KSState state) => m_State = state;

    /// <summary>The unit entered the state.</summary>
    internal virtual void FirstDo() { }

    /// <summary>A frame in the state.</summary>
    internal virtual void DoLogic() { }

    /// <summary>The unit leaves the state.</summary>
    internal virtual void FinalDo() { }

    /// <summary>The unit leaves the battle.</summary>
    internal virtual void WillBeDestroy() { }

    /// <summary>Hands over what the logic remembers from frame to frame.</summary>
    internal virtual void Visit<V>(ref V v) where V : struct, IStateVisitor => v.Value(nameof(Enabled), Enabled);

    internal KSBehavior Copy() => (KSBehavior)MemberwiseClone();
}
