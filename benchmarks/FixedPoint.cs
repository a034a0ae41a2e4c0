using BenchmarkDotNet.Attributes;

namespace Quorvex.Benchmarks;

/// <summary>The arithmetic of battles beside plain single precision, on numbers of the size that battles use.</summary>
public class FixedPoint
{
    private const int Pairs = 1024;

    private readonly FInt32[] a = new FInt32[Pairs], b = new FInt32[Pairs], results = new FInt32[Pairs];
    private readonly float[] c = new float[Pairs], d = new float[Pairs], floats = new float[Pairs];

    [GlobalSetup]
    public void Fill()
    {
        var random = new KSRandom(1);
        for (var i = 0; i < Pairs; i++)
        {
            a[i] = FInt32.CreateFromRawValue(random.Range(1, 40 * FInt32.OneI));
            b[i] = FInt32.CreateFromRawValue(random.Range(1, 40 * FInt32.OneI));
            c[i] = a[i].ToFloat();
            d[i] = b[i].ToFloat();
        }
    }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FixedAdd() { for (var i = 0; i < Pairs; i++) results[i] = a[i] + b[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FloatAdd() { for (var i = 0; i < Pairs; i++) floats[i] = c[i] + d[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FixedMultiply() { for (var i = 0; i < Pairs; i++) results[i] = a[i] * b[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FloatMultiply() { for (var i = 0; i < Pairs; i++) floats[i] = c[i] * d[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FixedDivide() { for (var i = 0; i < Pairs; i++) results[i] = a[i] / b[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FloatDivide() { for (var i = 0; i < Pairs; i++) floats[i] = c[i] / d[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FixedRoot() { for (var i = 0; i < Pairs; i++) results[i] = FInt32.Sqrt(a[i]); }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FloatRoot() { for (var i = 0; i < Pairs; i++) floats[i] = MathF.Sqrt(c[i]); }
}
