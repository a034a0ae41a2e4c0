namespace Quorvex;

/// <summary>Time that moves only when told to.</summary>
public sealed class ManualTime : ITimeSource
{
    public double Real { get; private set; }

    public void Advance(double seconds) => Real += seconds;
}
