namespace Korvex.Vantor.Utilities;

/// <summary>Finds the folders of local balancing files.</summary>
public static class DirectoryUtils
{
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(DirectoryUtils));

    /// <summary>
    /// The single subdirectory that matches the pattern. Logs an error and returns null when there is none or more than
    /// one.
    /// </summary>
    /// <param name="directoryToSearchIn">The parent directory.</param>
    /// <param name="searchString">
    /// A name with optional "*" and "?" wildcards. It may come from a setting, so a pattern that escapes the directory
    /// matches nothing.
    /// </param>
    public static DirectoryInfo? GetDirectoryInfo(DirectoryInfo directoryToSearchIn, string searchString)
    {
        var leadsElsewhere = searchString.AsSpan().ContainsAny('/', '\\') || searchString.Contains("..");
        var found = leadsElsewhere ? [] : directoryToSearchIn.GetDirectories(searchString);
        if (found.Length == 1) return found[0];
        _logger.Error(
            found.Length == 0
                ? "Local Balancing Error :  There was no {0} directory found when trying to load local balancing. Are you sure you have the correct folder structure setup? "
                : "Local Balancing Error : There are too many folders found when searching for the {0} directory",
            searchString);
        return null;
    }
}
