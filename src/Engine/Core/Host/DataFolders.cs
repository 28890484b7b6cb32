namespace Korvex.Engine;

/// <summary>The folder the game may write, per user and flavour, and the read-only content.</summary>
public sealed record DataFolders(string Persistent, string Content)
{
    /// <summary>A path below the persistent folder; a rooted name or one with ".." is refused.</summary>
    public string InPersistent(string name) => Join(Persistent, name);

    /// <summary>The content that belongs to this program: beside it or, when it was built in a checkout, above it.</summary>
    /// <param name="onlyBeside">For programs that are handed out with a copy of their own.</param>
    public static string FindContent(bool onlyBeside = false)
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = onlyBeside ? null : at.Parent)
        {
            var content = Path.Combine(at.FullName, "content");
            if (File.Exists(Path.Combine(content, "project.yaml"))) return content;
        }

        throw new DirectoryNotFoundException($"There is no content folder {(onlyBeside ? "beside" : "above")} the program.");
    }

    /// <summary>Joins a name that may come from outside. It never leaves the folder.</summary>
    public static string Join(string folder, string name)
    {
        var full = Path.GetFullPath(Path.Combine(folder, name.Replace('\\', '/')));
        var root = Path.GetFullPath(folder).TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar;
        if (name.Length == 0 || Path.IsPathRooted(name) || name.Split('/', '\\').Contains("..") ||
            !full.StartsWith(root, StringComparison.Ordinal))
            throw new ArgumentException($"'{name}' does not name something inside its folder.", nameof(name));
        return full;
    }
}
