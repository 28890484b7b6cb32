using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Korvex.Benchmarks;

if (args is ["start", var data, var content, ..])
{
    GameStart.Run(data, content, args.Contains("steps"));
    return;
}

if (args is ["window", var town, .. var rest])
{
    WindowBenchmark.Run(town, rest);
    return;
}

if (args is ["session", var rounds])
{
    SessionBenchmark.Run(int.Parse(rounds, System.Globalization.CultureInfo.InvariantCulture));
    return;
}

if (args is ["town", var folder])
{
    SavedTown.Build(folder);
    return;
}

if (args is ["menu"])
{
    MenuBenchmarks.Run();
    return;
}

if (args is ["build-menu"])
{
    BuildMenuBenchmarks.Run();
    return;
}

if (args is ["cloud-save"])
{
    await CloudSaveBenchmarks.Run();
    return;
}

RunMicrobenchmarks(args);

// In a method of its own, so that the other commands do not load BenchmarkDotNet and measure its memory too.
static void RunMicrobenchmarks(string[] args)
{
    // Run in-process: BenchmarkDotNet would otherwise generate and build a project for each benchmark.
    var config = DefaultConfig.Instance.AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance));
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, config);
}
