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

    private static List<string> NamesBetween(IEnumerable<string> paths, string prefix, string suffix) =>
    [
        .. paths.Select(static path => Path.GetFileName(path))
            .Where(file => file.StartsWith(prefix, StringComparison.Ordinal) && file.EndsWith(suffix, StringComparison.Ordinal))
            .Select(file => file[prefix.Length..^suffix.Length])
            .Where(ScenarioEditorPaths.IsValidName)
            .Order(StringComparer.OrdinalIgnoreCase),
    ];
}
