using System.Globalization;
using Korvex.Engine.Content;

namespace Korvex.ContentChecks;

/// <summary>Reports numbers that the game or the local services accept but cannot use, such as a plot of -3 tiles.</summary>
internal static class ValueRanges
{
    /// <summary>The least and the greatest value of a key, in whichever file it stands.</summary>
    private static readonly Dictionary<string, (double Least, double Greatest)> _ranges = new()
    {
        // Balancing records, the shops and the house players' designs
        ["Quantity"] = (0, double.PositiveInfinity),
        ["Amount"] = (0, double.PositiveInfinity),
        ["MinTotalStructuresAmount"] = (0, double.PositiveInfinity),
        ["PlacementExperience"] = (0, double.PositiveInfinity),
        ["Quality"] = (0, 1),

        // Structures
        ["_tileWidth"] = (1, double.PositiveInfinity),
        ["_tileLength"] = (1, double.PositiveInfinity),
        ["_tileHeight"] = (1, double.PositiveInfinity),

        // Brushes and plants
        ["_radius"] = (0, double.PositiveInfinity),
        ["_sizeRadius"] = (0, double.PositiveInfinity),
        ["_bulldozingBrushRadius"] = (0, double.PositiveInfinity),
        ["_density"] = (0, 1),

        // Land and light
        ["Radius"] = (0, double.PositiveInfinity),
        ["_dayTime"] = (0, 24),
    };

    /// <param name="catalogue">The assets, and the problems to add to.</param>
    /// <param name="content">The content folder.</param>
    public static void Check(ContentCatalogue catalogue, string content)
    {
        var assets = catalogue.Entries.Where(static entry => entry.Extension is ".asset" or ".template" or ".scene").Select(static entry => entry.Path);
        var records = catalogue.Project.ForeignFolders.Select(folder => Path.Combine(content, folder)).Where(Directory.Exists)
            .SelectMany(static folder => Directory.EnumerateFiles(folder, "*.yaml", SearchOption.AllDirectories))
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/')).Order(StringComparer.Ordinal);
        foreach (var file in assets.Concat(records))
        {
            // Whoever loads the file reports its other errors.
            using var text = File.OpenText(Path.Combine(content, file));
            if (ContentParser.Parse(file, text, new ContentProblems()) is { } root) Check(root, catalogue.Problems);
        }
    }

    private static void Check(ContentNode node, ContentProblems problems)
    {
        foreach (var item in node.Items) Check(item, problems);
        foreach (var (key, value) in node.Entries)
        {
            Check(value, problems);
            if (!_ranges.TryGetValue(key.Text, out var range) || !double.TryParse(value.Text, CultureInfo.InvariantCulture, out var number)) continue;
            if (number >= range.Least && number <= range.Greatest) continue;
            var expected = range.Greatest == double.PositiveInfinity ? $"at least {range.Least}" : $"from {range.Least} to {range.Greatest}";
            problems.Report(value.Place, $"{key.Text} must be {expected}, not {value.Text}.");
        }
    }
}
