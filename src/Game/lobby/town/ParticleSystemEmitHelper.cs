namespace Quorvex.Game;

/// <summary>The greater a gain, the more pieces fly out of a burst.</summary>
public sealed class ParticleSystemEmitHelper : Component
{
    [Slot] private float MinValue, MaxValue, MinRate, MaxRate;

    public void Emit(Node burst, float value)
    {
        var share = MaxValue == MinValue ? 1 : Math.Clamp((value - MinValue) / (MaxValue - MinValue), 0, 1);
        var pieces = float.Lerp(MinRate, MaxRate, share);
        burst.Active = false;
        for (var i = 0; i < burst.Children.Count; i++)
            burst.Children[i].Active = i < pieces;
        burst.Active = true;
    }
}
