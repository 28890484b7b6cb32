using System.Diagnostics;
using System.Runtime.CompilerServices;
using Korvex.Testing.Game;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.Tests.Saving;

/// <summary>
/// A child process of this test program that saves in a loop, so that a test can kill it. It runs before the test runner
/// starts, which would cost a second per kill.
/// </summary>
internal static class SavingVictim
{
    private const string FileVariable = "VANTOR_VICTIM_SAVES_TO";

    /// <summary>The sizes of the two designs that are saved alternately.</summary>
    public static IReadOnlyList<int> Sizes { get; } = [150, 400];

    public static Process Start(string path)
    {
        var start = new ProcessStartInfo(global::System.Environment.ProcessPath!);
        start.Environment[FileVariable] = path;
        return Process.Start(start)!;
    }

    [ModuleInitializer]
    internal static void TakeOver()
    {
        if (global::System.Environment.GetEnvironmentVariable(FileVariable) is not { } path) return;
        var designs = Sizes.Select(static size => Designs.Make(structures: size, roads: 10)).ToArray();
        for (var i = 0; ; i++) SerializationUtils.SerializeToDisk(designs[i % designs.Length], path);
    }
}
