namespace Korvex.Engine.Content;

/// <summary>The settings in `content/project.yaml`: scenes in build order, first screens, layers, tags, canvas sorting layers, palette and styles.</summary>
public sealed class ProjectSettings
{
    private const string FileName = "project.yaml";

    private readonly Dictionary<string, int> _layers = new(Physics.Layers.BuiltIn);
    private readonly Dictionary<string, ContentNode> _styles = [];

    public IReadOnlyList<string> Scenes { get; private set; } = [];

    public IReadOnlyList<string> Tags { get; private set; } = [];

    /// <summary>From back to front.</summary>
    public IReadOnlyList<string> SortingLayers { get; private set; } = Ui.SortingLayers.BuiltIn;

    /// <summary>Addresses of what every start opens; see <see cref="ReadAhead"/>.</summary>
    public IReadOnlyList<string> FirstScreens { get; private set; } = [];

    /// <summary>Folders that the catalogue skips because other programs, such as the server, read them.</summary>
    public IReadOnlyList<string> ForeignFolders { get; private set; } = [];

    /// <summary>The address of the palette; null if the project has none.</summary>
    public ContentNode? Palette { get; private set; }

    /// <summary>Component fields by the name of their style.</summary>
    public IReadOnlyDictionary<string, ContentNode> Styles => _styles;

    /// <summary>Returns the layer's index (0 to 31), or -1 for an unknown name.</summary>
    public int Layer(string name) => _layers.GetValueOrDefault(name, -1);

    internal static ProjectSettings Read(ContentCatalogue catalogue)
    {
        var problems = catalogue.Problems;
        var settings = new ProjectSettings();
        if (!File.Exists(Path.Combine(catalogue.Folder, FileName)))
        {
            problems.Report(new ContentLocation(FileName), "the file is missing");
            return settings;
        }

        if (catalogue.Parse(FileName) is not { } root) return settings;
        foreach (var (key, value) in root.Entries)
        {
            switch (key.Text)
            {
                case "scenes": settings.Scenes = Names(value, problems); break;
                case "tags": settings.Tags = Names(value, problems); break;
                case "sortingLayers": settings.SortingLayers = Names(value, problems); break;
                case "firstScreens": settings.FirstScreens = Names(value, problems); break;
                case "foreignFolders": settings.ForeignFolders = Names(value, problems); break;
                case "palette": settings.Palette = value; break;
                case "styles":
                    foreach (var (name, fields) in value.Entries)
                        if (fields["style"] is { } other) problems.Report(other.Place, "a style cannot use another one");
                        else settings._styles[name.Text] = fields;
                    break;
                case "layers":
                    foreach (var (name, number) in value.Entries)
                    {
                        var isNumber = int.TryParse(number.Text, out var index) && index is >= 0 and <= 30;
                        var isFree = !settings._layers.ContainsKey(name.Text) && !settings._layers.ContainsValue(index);
                        if (isNumber && (isFree || settings.Layer(name.Text) == index)) settings._layers[name.Text] = index;
                        else problems.Report(number.Place, "a layer needs a unique number from 0 to 30");
                    }

                    break;
                default: problems.Report(key.Place, $"a project has no '{key.Text}'"); break;
            }
        }

        return settings;
    }

    private static List<string> Names(ContentNode list, ContentProblems problems)
    {
        if (list.Kind != ContentNodeKind.List) problems.Report(list.Place, "a list of names is expected");
        return [.. list.Items.Select(static i => i.Text)];
    }
}
