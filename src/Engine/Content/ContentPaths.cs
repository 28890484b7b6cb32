namespace Korvex.Engine.Content;

/// <summary>
/// Makers' tools name files as "Assets/..." or by their full path; both mean the same place below the content folder.
/// </summary>
public sealed class ContentPaths(string folder)
{
    public const string ProjectFolder = "Assets/";

    /// <summary>The path below the content folder. Refuses what lies outside.</summary>
    public string Inside(string path)
    {
        path = path.Replace('\\', '/');
        var root = folder.Replace('\\', '/').TrimEnd('/') + "/";
        if (path.StartsWith(ProjectFolder, StringComparison.Ordinal)) path = path[ProjectFolder.Length..];
        else if (path.StartsWith(root, StringComparison.Ordinal)) path = path[root.Length..];
        return Path.GetRelativePath(folder, DataFolders.Join(folder, path)).Replace('\\', '/');
    }

    public string Full(string path) => DataFolders.Join(folder, Inside(path));

    public static string AsProjectPath(string inside) => ProjectFolder + inside;
}
