using System.Collections.Concurrent;

namespace Korvex.Engine.Ui;

/// <summary>The fonts that come with the engine, by name: "Inter-Medium", "Inter-SemiBold", "Inter-Bold" and lighter ones.</summary>
public static class Fonts
{
    private static readonly Lazy<Dictionary<string, byte[]>> _files = new(FontFiles.Read);
    private static readonly ConcurrentDictionary<string, Font> _fonts = new();

    public static Font Default { get; } = Find("Inter-Medium")!;

    public static IReadOnlyCollection<string> Names => _files.Value.Keys;

    internal static Font Bold { get; } = Find("Inter-Bold")!;

    /// <summary>Loads a font on first use; null if there is none of that name.</summary>
    public static Font? Find(string name) =>
        _fonts.TryGetValue(name, out var known) ? known
        : _files.Value.TryGetValue(name, out var file) ? _fonts.GetOrAdd(name, static (name, file) => new Font(name, file), file)
        : null;
}
