namespace Korvex.Engine;

/// <summary>The writable data folder (per user and flavour) and the read-only content folder.</summary>
public sealed record DataFolders(string Persistent, string Content)
{
    /// <summary>Returns a path inside the persistent folder; rejects rooted names and names containing "..".</summary>
    public string InPersistent(string name) => Join(Persistent, name);

    /// <summary>Finds the content folder next to the executable or, in a checkout, in a parent directory.</summary>
    /// <param name="onlyBeside">True for distributed builds, which ship their own copy.</param>
    public static string FindContent(bool onlyBeside = false)
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = onlyBeside ? null : at.Parent)
        {
            var content = Path.Combine(at.FullName, "content");
            if (File.Exists(Path.Combine(content, "project.yaml"))) return content;
        }

        throw new DirectoryNotFoundException($"There is no content folder {(onlyBeside ? "beside" : "above")} the program.");
    }

    /// <summary>Combines a folder with an untrusted name. Throws if the result would be outside the folder.</summary>
    public static string Join(string folder, string name)
    {
        var full = Path.GetFullPath(Path.Combine(folder, name.Replace('\\', '/')));
        var root = Path.GetFullPath(folder).TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar;
        if (name.Length == 0 || Path.IsPathRooted(name) || name.Split('/', '\\').Contains("..") ||
            !full.StartsWith(root, StringComparison.Ordinal))
            throw new ArgumentException($"'{name}' is not a valid path inside its folder.", nameof(name));
        return full;
    }
}
