namespace Korvex.Engine;

/// <summary>
/// The drawings of the interface by name: every SVG file in the content's folders for icons and cards. Text finds its
/// sprites here too.
/// </summary>
public static class Sprites
{
    private const string PlaceholderDrawing =
        """
        <svg xmlns="http://www.w3.org/2000/svg" width="24" height="24" viewBox="0 0 24 24" fill="none" stroke="#C8472D" stroke-width="2">
          <path d="M3 3h18v18H3zM3 3l18 18M21 3L3 21"/>
        </svg>
        """;

    private static readonly string[] _folders = ["Icons", "Cards"];
    private static readonly HostValue<Library> _library = new(static () => new Library());

    /// <summary>Stands in for whatever is missing.</summary>
    public static SvgSprite Placeholder => _library.Value.Placeholder;

    /// <summary>Null when there is none of that name.</summary>
    public static SvgSprite? Find(ReadOnlySpan<char> name) => _library.Value.Find(name);

    /// <summary>A placeholder when there is none of that name, which is logged once.</summary>
    public static SvgSprite Get(ReadOnlySpan<char> name) => _library.Value.Find(name) ?? _library.Value.ReportMissing(name.ToString());

    private sealed class Library
    {
        private readonly Dictionary<string, string> _files = [];
        private readonly Dictionary<string, SvgSprite> _sprites = [];
        private readonly HashSet<string> _missing = [];

        public Library()
        {
            var content = EngineHost.Current.Services.Folders;
            foreach (var folder in _folders.Select(content.InContent).Where(Directory.Exists))
                foreach (var file in Directory.EnumerateFiles(folder, "*.svg", SearchOption.AllDirectories))
                    _files[Path.GetFileNameWithoutExtension(file)] = file;
        }

        public SvgSprite Placeholder => field ??= SvgSprite.Parse("Missing", PlaceholderDrawing);

        public SvgSprite? Find(ReadOnlySpan<char> name)
        {
            if (_sprites.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var known) && !EngineObject.IsMissing(known))
                return known;
            if (!_files.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var key, out var file)) return null;
            try
            {
                return _sprites[key] = SvgSprite.Parse(key, File.ReadAllBytes(file));
            }
            catch (Exception exception) when (exception is FormatException or IOException)
            {
                EngineLog.Error(exception.Message);
                return _sprites[key] = Placeholder;
            }
        }

        public SvgSprite ReportMissing(string name)
        {
            if (_missing.Add(name)) EngineLog.Warning($"There is no sprite '{name}'; a placeholder stands in.");
            return Placeholder;
        }
    }
}
