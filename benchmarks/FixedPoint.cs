using BenchmarkDotNet.Attributes;

namespace Quorvex.Benchmarks;

/// <summary>The arithmetic of battles beside plain single precision, on numbers of the size that battles use.</summary>
public class FixedPoint
{
    private const int Pairs = 1024;

    private readonly FInt32[] _a = new FInt32[Pairs], _b = new FInt32[Pairs], _results = new FInt32[Pairs];
    private readonly float[] _c = new float[Pairs], _d = new float[Pairs], _floats = new float[Pairs];

    [GlobalSetup]
    public void Fill()
    {
        var random = new KSRandom(1);
        for (var i = 0; i < Pairs; i++)
        {
            _a[i] = FInt32.CreateFromRawValue(random.Range(1, 40 * FInt32.OneI));
            _b[i] = FInt32.CreateFromRawValue(random.Range(1, 40 * FInt32.OneI));
            _c[i] = _a[i].ToFloat();
            _d[i] = _b[i].ToFloat();
        }
    }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FixedAdd() { for (var i = 0; i < Pairs; i++) _results[i] = _a[i] + _b[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FloatAdd() { for (var i = 0; i < Pairs; i++) _floats[i] = _c[i] + _d[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FixedMultiply() { for (var i = 0; i < Pairs; i++) _results[i] = _a[i] * _b[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FloatMultiply() { for (var i = 0; i < Pairs; i++) _floats[i] = _c[i] * _d[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FixedDivide() { for (var i = 0; i < Pairs; i++) _results[i] = _a[i] / _b[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FloatDivide() { for (var i = 0; i < Pairs; i++) _floats[i] = _c[i] / _d[i]; }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FixedRoot() { for (var i = 0; i < Pairs; i++) _results[i] = FInt32.Sqrt(_a[i]); }

    [Benchmark(OperationsPerInvoke = Pairs)]
    public void FloatRoot() { for (var i = 0; i < Pairs; i++) _floats[i] = MathF.Sqrt(_c[i]); }
}
