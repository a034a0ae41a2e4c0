using BenchmarkDotNet.Running;
using Quorvex.Benchmarks;

// "battlefield" needs a window and measures whole frames; everything else goes to BenchmarkDotNet.
if (args is ["battlefield", .. var rest])
    BattlefieldFrames.Run(rest);
else
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
