using System.Globalization;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Korvex.Benchmarks;
using Korvex.Benchmarks.Precompiling;

// Set by benchmarks/generics.
var genericsList = Environment.GetEnvironmentVariable("GENERICS_LIST");
using var recorder = genericsList is null ? null : new GenericsRecorder();
switch (args)
{
    case ["start", var data, var content, ..]:
        GameStart.Run(data, content, args.Contains("steps"));
        break;
    case ["window", var town, .. var options]:
        WindowBenchmark.Run(town, options);
        break;
    case ["session", var rounds]:
        SessionBenchmark.Run(int.Parse(rounds, CultureInfo.InvariantCulture));
        break;
    case ["town", var folder]:
        SavedTown.Build(folder);
        break;
    case ["menu"]:
        MenuBenchmarks.Run();
        break;
    case ["build-menu"]:
        BuildMenuBenchmarks.Run();
        break;
    case ["cloud-save"]:
        await CloudSaveBenchmarks.Run();
        break;
    default:
        RunMicrobenchmarks(args);
        break;
}

recorder?.Save(genericsList!);

// In a method of its own, so that the other commands do not load BenchmarkDotNet and measure its memory too.
static void RunMicrobenchmarks(string[] args)
{
    // Run in-process: BenchmarkDotNet would otherwise generate and build a project for each benchmark.
    var config = DefaultConfig.Instance.AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance));
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, config);
}
