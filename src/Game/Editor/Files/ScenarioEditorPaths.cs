using System.Diagnostics.CodeAnalysis;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.Utils;

/// <summary>
/// The names and project paths of maps and challenges. The project's maps folder is stored as <c>content/Scenarios</c>.
/// </summary>
public static class ScenarioEditorPaths
{
    public const string Extension = ".asset";

    /// <summary>Marks files that belong to a challenge but are not its setup.</summary>
    public const string ArtworkMark = "_Artwork";

    /// <summary>Marks challenges that hold another one's unsaved changes.</summary>
    public const string UnsavedMark = "_unsaved-";

    private const string ProjectFolder = ScenarioEditorConstants.SCENARIO_EDITOR_SHORT_FOLDER_PATH;
    private const string ContentFolder = "Assets/Scenarios/";
    private const int MaxNameLength = 64;

    /// <summary>The rule of <see cref="IsValidName"/>, for dialogs.</summary>
    public static string NameRule =>
        $"A name has at most {MaxNameLength} letters, digits, blanks, dots, hyphens and underscores. It cannot begin or end with a blank or a dot, " +
        $"or contain \"..\" or \"{ArtworkMark}\".";

    /// <summary>A name becomes part of file names and addresses, so it must be harmless in both, on every system.</summary>
    public static bool IsValidName([NotNullWhen(true)] string? name) =>
        name is { Length: > 0 and <= MaxNameLength } &&
        name.All(static letter => char.IsLetterOrDigit(letter) || letter is ' ' or '.' or '-' or '_') &&
        name.Trim(' ', '.') == name &&
        !name.Contains("..", StringComparison.Ordinal) &&
        !$"_{name}".Contains(ArtworkMark, StringComparison.Ordinal);

    /// <summary>Names the challenge that keeps the unsaved changes of this one, or of the one that it was itself kept for.</summary>
    public static string UnsavedName(string challenge, DateTimeOffset time)
    {
        var end = $"{UnsavedMark}{time:yyyyMMdd-HHmmss}";
        var start = challenge.Split(UnsavedMark)[0];
        return start[..Math.Min(start.Length, MaxNameLength - end.Length)] + end;
    }

    public static string MapAddress(string map) => ScenarioEditorConstants.MAP_FOLDER_PREFIX + map;

    public static string ChallengeAddress(string map, string challenge) => $"{ScenarioEditorConstants.CHALLENGE_SETUP_NAME_PREFIX}{map}_{challenge}";

    public static string MapFolder(string map) => ProjectFolder + MapAddress(map);

    public static string Map(string map) => $"{MapFolder(map)}/{MapAddress(map)}{Extension}";

    public static string Challenge(string map, string challenge) => $"{MapFolder(map)}/{ChallengeAddress(map, challenge)}{Extension}";

    /// <summary>The absolute form of a path in the maps folder; throws for one that leaves it.</summary>
    public static string ToFullPath(string path) => DataFolders.Join(ScenarioEditorConstants.ScenarioEditorFullFolderPath, path[ProjectFolder.Length..]);

    /// <summary>Converts a project path to the form that <c>AssetWriter</c> takes.</summary>
    public static string ToContentPath(string path) => ReplacePrefix(path, ProjectFolder, ContentFolder);

    public static string FromContentPath(string path) => ReplacePrefix(path, ContentFolder, ProjectFolder);

    private static string ReplacePrefix(string path, string from, string to) => path.StartsWith(from, StringComparison.Ordinal) ? to + path[from.Length..] : path;
}
