using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.Utils;

/// <summary>Lists the maps and challenges in the content folder, in alphabetical order.</summary>
public static class ScenarioEditorContentUtils
{
    public static List<string> GetMapNames()
    {
        var folder = ScenarioEditorConstants.ScenarioEditorFullFolderPath;
        return Directory.Exists(folder) ? NamesBetween(Directory.EnumerateDirectories(folder), ScenarioEditorPaths.MapAddress(""), "") : [];
    }

    public static List<string> GetChallengeNames(string? map)
    {
        if (!ScenarioEditorPaths.IsValidName(map)) return [];

        var folder = ScenarioEditorPaths.ToFullPath(ScenarioEditorPaths.MapFolder(map));
        return Directory.Exists(folder)
            ? NamesBetween(Directory.EnumerateFiles(folder), ScenarioEditorPaths.ChallengeAddress(map, ""), ScenarioEditorPaths.Extension)
            : [];
    }

    /// <summary>
    /// The known name that differs from this one only in case, or null. Many file systems would store both in one file.
    /// </summary>
    public static string? FindVariant(IEnumerable<string> names, string name) =>
        names.FirstOrDefault(known => known != name && known.Equals(name, StringComparison.OrdinalIgnoreCase));

    private static List<string> NamesBetween(IEnumerable<string> paths, string prefix, string suffix) =>
    [
        .. paths.Select(static path => Path.GetFileName(path))
            .Where(file => file.StartsWith(prefix, StringComparison.Ordinal) && file.EndsWith(suffix, StringComparison.Ordinal))
            .Select(file => file[prefix.Length..^suffix.Length])
            .Where(ScenarioEditorPaths.IsValidName)
            .Order(StringComparer.OrdinalIgnoreCase),
    ];
}
