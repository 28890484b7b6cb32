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

    private readonly DecodedFiles? _decoded;

    // Replaced when files may have changed.
    private volatile ReadAhead _ahead;

    private ContentCatalogue(string folder, ContentProblems problems, DecodedFiles? decoded)
    {
        Folder = folder;
        Problems = problems;
        _decoded = decoded;
        _ahead = new ReadAhead(this);
    }

    public string Folder { get; }

    public ContentProblems Problems { get; }

    public ProjectSettings Project { get; private set; } = new();

    /// <summary>All files in the catalogue.</summary>
    public IReadOnlyCollection<AssetEntry> Entries => _tables.ByPath.Values;

    /// <summary>For programs whose scenes are written in code.</summary>
    public static ContentCatalogue Empty() => new("", new ContentProblems(), null);

    /// <summary>
    /// Scans the folder on another thread, which then parses the files of the project's first screens. Call it before the window opens.
    /// </summary>
    public static Task<ContentCatalogue> Begin(string folder)
    {
        var reading = Task.Run(() => Read(folder));
        reading.ContinueWith(static read => read.Result._ahead.Begin(read.Result.Project.FirstScreens), CancellationToken.None, TaskContinuationOptions.OnlyOnRanToCompletion, TaskScheduler.Default);
        return reading;
    }

    /// <summary>Scans the folder. Errors are reported and do not affect other files.</summary>
    /// <param name="folder">The content folder.</param>
    /// <param name="problems">Collects the errors in place of the log.</param>
    /// <param name="decoded">Keeps decoded files for later hosts of this process; null keeps none.</param>
    public static ContentCatalogue Read(string folder, ContentProblems? problems = null, DecodedFiles? decoded = null)
    {
        problems ??= new ContentProblems(static p => EngineLog.Error(p.ToString()));
        var catalogue = new ContentCatalogue(Path.GetFullPath(folder), problems, decoded);
        catalogue.Refresh();
        return catalogue;
    }

    /// <summary>Rescans the folder. Existing files keep their entry instances.</summary>
    public void Refresh()
    {
        var tables = new Tables();
        _ahead = new ReadAhead(this);
        Project = ProjectSettings.Read(this);
        var root = new DirectoryInfo(Folder);
        if (root.Exists) AddFolder(tables, root, "");
        _tables = tables;
    }

    /// <summary>All assets with this address, label or GUID.</summary>
    public IReadOnlyList<AssetEntry> Find(string key) => _tables.ByKey.TryGetValue(key, out var found) ? found : [];

    public AssetEntry? AtPath(string path) => _tables.ByPath.GetValueOrDefault(path);

    /// <summary>Finds files in the Resources folder by path without extension.</summary>
    public IReadOnlyList<AssetEntry> Resources(string path) => _tables.Resources.TryGetValue(path, out var found) ? found : [];

    internal T Decode<T>(string fullPath, Func<T> decode, Func<T, bool>? isShareable = null)
        where T : notnull => _decoded is null ? decode() : _decoded.Get(fullPath, decode, isShareable);

    /// <summary>Parses a YAML file of the content folder; returns null after reporting an error.</summary>
    /// <param name="path">The path below the folder.</param>
    /// <param name="problems">Collects the errors in place of the catalogue's own list.</param>
    internal ContentNode? Parse(string path, ContentProblems? problems = null)
    {
        var (root, found) = _ahead.Take(path) ?? ParseFile(path);
        foreach (var problem in found.All) (problems ?? Problems).Report(problem.Place, problem.Message);
        return root;
    }

    internal ParsedFile ParseFile(string path)
    {
        var fullPath = Path.Combine(Folder, path);
        return Decode(fullPath, () =>
        {
            var found = new ContentProblems();
            return new ParsedFile(ContentParser.Parse(path, File.ReadAllText(fullPath), found), found);
        });
    }

    /// <summary>
    /// Parses files on another thread that will soon be loaded. What an earlier call has parsed and nobody has loaded is dropped.
    /// </summary>
    /// <param name="addresses">See <see cref="Content.ReadAhead.Begin"/>.</param>
    /// <param name="loaded">Files that need not be read again.</param>
    internal void ReadAhead(IReadOnlyList<string> addresses, IReadOnlyList<AssetEntry> loaded)
    {
        var ahead = new ReadAhead(this);
        _ahead = ahead;
        if (addresses.Count > 0) Task.Run(() => ahead.Begin(addresses, loaded));
    }

    /// <summary>The next image or model of the files read ahead that should be decoded; null if there is none now.</summary>
    internal AssetEntry? TakeAssetAhead() => _ahead.Assets.TryDequeue(out var entry) ? entry : null;

    private void AddFolder(Tables tables, DirectoryInfo folder, string prefix)
    {
        var list = FolderSettings.Read(this, prefix + FolderSettingsFile);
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
            var head = Decode(fullPath, () => ContentParser.ParseHead(path, fullPath, HeadKeys));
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
