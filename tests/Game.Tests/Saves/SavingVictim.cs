using System.Diagnostics;
using System.Runtime.CompilerServices;
using Korvex.Testing.Game;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.Tests.Saves;

/// <summary>
/// A second process of this same program that does nothing but save, so that a test can kill it. It takes over before the
/// test runner wakes: that would cost a second for each kill.
/// </summary>
internal static class SavingVictim
{
    private const string FileVariable = "VANTOR_VICTIM_SAVES_TO";

    /// <summary>The sizes of the two designs that take turns.</summary>
    public static IReadOnlyList<int> Sizes { get; } = [150, 400];

    public static Process Start(string path)
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game.Tests"));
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
