/*
 * Times two actions in the build menu of a played game whose content is a temporary, enlarged copy
 * of the real one. Run writes that content, starts the game and waits for its assets, then Measure
 * walks through the menu by pressing controls. Report does the timing and needs an action together
 * with its undo, so that each repeat starts from the same state.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;
using Korvex.Engine;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.BuildInventory.Controllers;
using Korvex.Vantor.Core.FilterMenu.DisplayElements;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Benchmarks;

/// <summary>
/// The game's build menu with 500 structures. Budget: 16 ms each for opening the grid and for applying a filter, including the
/// following frame. The first time matters most, so this is not a steady-state benchmark: run "Benchmarks build-menu" from a
/// published build.
/// </summary>
internal static class BuildMenuBenchmarks
{
    private const int Structures = 500;
    private const int Repeats = 20;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("build-menu-");
        try
        {
            // The game is disposed when the try block is left, which comes before the finally
            // block deletes the folder it reads from.
            using var game = new PlayedGame(content: WriteContent(folder.FullName));
            game.Start();
            game.Host.RunUntil(static () => Assets.AreAssetsPreloaded);
            Measure(game.Host);
        }
        finally
        {
            folder.Delete(true);
        }
    }

    private static void Measure(TestHost host)
    {
        // Each press relies on the screen that the one before it opened, so the order matters, and
        // the frames in between give the interface time to follow.
        foreach (var control in (string[])["Content/Build", "Tools/Buildings", "Buttons/Filter"])
        {
            host.Run(100);
            host.Ui.Press(control);
        }

        host.Run(50);
        var tag = Find.First<FilterSelectionListDisplay>()!.GetComponentInChildren<Toggle>()!;
        host.Ui.Press("Buttons/Filter");
        var menu = Find.First<BuildInventoryController>()!;
        Console.WriteLine($"{menu.CurrentListDisplay.RawData.Count} structures");
        Report("Open the grid", host, () => menu.OnToggleInventoryExtension(true), () => menu.OnToggleInventoryExtension(false));
        // Report ends with the undo, which leaves the grid closed, so it is opened again before
        // filters are applied to it.
        menu.OnToggleInventoryExtension(true);
        Report("Apply a filter to the grid", host, () => tag.IsOn = true, () => tag.IsOn = false);
    }

    /// <summary>
    /// Only the action, one frame and the reading of the geometry are timed; the undo and the idle
    /// frames lie outside. The first time is taken before sorting, so it is the cold one. With 20
    /// repeats the median is element 10 of the sorted times, the upper of the two middle ones.
    /// </summary>
    private static void Report(string what, TestHost host, Action action, Action undo)
    {
        var times = new List<double>();
        for (var i = 0; i < Repeats; i++)
        {
            host.Run(30);
            var start = Stopwatch.GetTimestamp();
            action();
            host.Run();
            // The value is discarded, but reading it here counts the work of producing the
            // geometry towards the time.
            foreach (var canvas in CanvasList.InDrawOrder) _ = canvas.Geometry;
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            host.Run(30);
            undo();
        }

        Console.WriteLine($"{what}: first {times[0]:0.0} ms, median {times.Order().ElementAt(Repeats / 2):0.0} ms");
    }

    /// <summary>A copy of the content in which the purchasable structures are repeated under new ids, each with a configuration of its own.</summary>
    private static string WriteContent(string target)
    {
        var source = DataFolders.FindContent();
        foreach (var file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(target, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }

        var folder = Path.Combine(target, "balancing", "standard", "StructureResource");
        var originals = Directory.GetFiles(folder).Select(File.ReadAllText).Where(static text => text.Contains("\nCost:")).ToList();
        // Copies are numbered from the count of originals, so originals and copies add up to 500.
        // With 120 originals, i runs from 120 to 499 and i % 120 goes through them in turn. With
        // 500 or more nothing is added, and with none the remainder throws.
        for (var i = originals.Count; i < Structures; i++)
        {
            var text = Regex.Replace(originals[i % originals.Count], "(?m)^Id: .*", $"Id: {Guid.NewGuid()}");
            // The suffix goes on the end of the matched line, so with i = 120 "Name: Tower"
            // becomes "Name: Tower_120". The variable text keeps the old asset id, which the next
            // step needs to find the configuration to copy.
            File.WriteAllText(Path.Combine(folder, $"Copy{i}.yaml"), Regex.Replace(text, "(?m)^(Name|  AssetId): .*", $"$0_{i}"));
            var config = Regex.Match(text, "AssetId: (.*)").Groups[1].Value;
            // Single throws unless exactly one file in the source has this name. The copy's name
            // must carry the same suffix as the AssetId written above.
            File.Copy(Directory.EnumerateFiles(source, $"{config}.asset", SearchOption.AllDirectories).Single(), Path.Combine(target, $"{config}_{i}.asset"));
        }

        return target;
    }
}
