namespace Quorvex.Game;

/// <summary>The greater a value, the more particles.</summary>
public sealed class ParticleSystemEmitHelper : Component
{
    [Slot] private float MinValue;
    [Slot] private float MaxValue;
    [Slot] private float MinRate;
    [Slot] private float MaxRate;

    public void Emit(Particles ps, float value)
    {
        var share = MaxValue == MinValue ? 1 : Math.Clamp((value - MinValue) / (MaxValue - MinValue), 0, 1);
        ps.Node.Active = false;
        ps.Rate = MinRate + (MaxRate - MinRate) * share;
        ps.Node.Active = true;
    }
}
