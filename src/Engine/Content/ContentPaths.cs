namespace Korvex.Engine.Content;

/// <summary>Converts the paths that Maker tools use ("Assets/..." or absolute) to paths in the content folder.</summary>
public sealed class ContentPaths(string folder)
{
    public const string ProjectFolder = "Assets/";

    /// <summary>Returns the path relative to the content folder. Throws for paths outside it.</summary>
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
