using Korvex.Engine.Assets;

namespace Korvex.Engine.Content;

/// <summary>Indexes every file in the content folder by address, label and id. Only file headers are read.</summary>
public sealed class ContentCatalogue
{
    private const string FolderSettingsFile = "assets.yaml";
    private const string ResourceFolder = "Resources/";

    internal static readonly IReadOnlySet<string> HeadKeys = new HashSet<string> { "address", "labels", "type", "name" };

    // Replaced atomically, because other threads may be reading it.
    private volatile Tables _tables = new();

    private ContentCatalogue(string folder, ContentProblems problems)
    {
        Folder = folder;
        Problems = problems;
    }

    public string Folder { get; }

    public ContentProblems Problems { get; }

    public ProjectSettings Project { get; private set; } = new();

    /// <summary>All files in the catalogue.</summary>
    public IReadOnlyCollection<AssetEntry> Entries => _tables.ByPath.Values;

    /// <summary>For programs whose scenes are written in code.</summary>
    public static ContentCatalogue Empty() => new("", new ContentProblems());

    /// <summary>Scans the folder. Errors are reported and do not affect other files.</summary>
    public static ContentCatalogue Read(string folder, ContentProblems? problems = null)
    {
        problems ??= new ContentProblems(static p => EngineLog.Error(p.ToString()));
        var catalogue = new ContentCatalogue(Path.GetFullPath(folder), problems);
        catalogue.Refresh();
        return catalogue;
    }

    /// <summary>Rescans the folder. Existing files keep their entry instances.</summary>
    public void Refresh()
    {
        var tables = new Tables();
        Project = ProjectSettings.Read(Folder, Problems);
        var root = new DirectoryInfo(Folder);
        if (root.Exists) AddFolder(tables, root, "");
        _tables = tables;
    }

    /// <summary>All assets with this address, label or GUID.</summary>
    public IReadOnlyList<AssetEntry> Find(string key) => _tables.ByKey.TryGetValue(key, out var found) ? found : [];

    public AssetEntry? AtPath(string path) => _tables.ByPath.GetValueOrDefault(path);

    /// <summary>Finds files in the Resources folder by path without extension.</summary>
    public IReadOnlyList<AssetEntry> Resources(string path) => _tables.Resources.TryGetValue(path, out var found) ? found : [];

    private void AddFolder(Tables tables, DirectoryInfo folder, string prefix)
    {
        var list = FolderSettings.Read(prefix + FolderSettingsFile, Path.Combine(folder.FullName, FolderSettingsFile), Problems);
        foreach (var file in folder.EnumerateFiles().OrderBy(static f => f.Name, StringComparer.Ordinal))
        {
            if (file.Name.StartsWith('.') || file.Name == FolderSettingsFile || (prefix == "" && file.Name == "project.yaml")) continue;
            Add(tables, prefix + file.Name, file.FullName, list);
        }

        list.ReportUnused();
        foreach (var below in folder.EnumerateDirectories().OrderBy(static d => d.Name, StringComparer.Ordinal))
            if (!below.Name.StartsWith('.') && !Project.ForeignFolders.Contains(prefix + below.Name))
                AddFolder(tables, below, prefix + below.Name + "/");
    }

    private void Add(Tables tables, string path, string fullPath, FolderSettings list)
    {
        var entry = _tables.ByPath.GetValueOrDefault(path) ?? new AssetEntry(path, fullPath);
        list.Apply(entry);
        if (entry.Extension == ContentScenes.Extension || AssetLoaders.For(entry.Extension) is { IsYaml: true })
        {
            using var text = new StreamReader(fullPath);
            var head = ContentParser.ParseHead(path, text, HeadKeys, Problems);
            entry.TypeName = head.GetValueOrDefault("type")?.Text;
            if (head.TryGetValue("address", out var address)) entry.Address = address.Text;
            entry.OwnLabels = head.TryGetValue("labels", out var labels) ? [.. labels.Items.Select(static i => i.Text)] : [];
            entry.Labels = [.. entry.Labels, .. entry.OwnLabels];
        }

        tables.ByPath[path] = entry;
        if (path.StartsWith(ResourceFolder, StringComparison.Ordinal))
            Index(tables.Resources, path[ResourceFolder.Length..^entry.Extension.Length], entry);
        Index(tables.ByKey, entry.Address, entry);
        Index(tables.ByKey, entry.Id, entry);
        foreach (var label in entry.Labels)
            if (label != entry.Address) Index(tables.ByKey, label, entry);
    }

    private static void Index(Dictionary<string, List<AssetEntry>> index, string key, AssetEntry entry)
    {
        if (!index.TryGetValue(key, out var entries)) index[key] = entries = [];
        entries.Add(entry);
    }

    private sealed class Tables
    {
        public Dictionary<string, List<AssetEntry>> ByKey { get; } = [];

        public Dictionary<string, List<AssetEntry>> Resources { get; } = [];

        public Dictionary<string, AssetEntry> ByPath { get; } = [];
    }
}
