namespace Korvex.Engine;

/// <summary>The fonts that come with the engine, by name: "Inter-Medium", "Inter-SemiBold", "Inter-Bold" and lighter ones.</summary>
public static class Fonts
{
    private static readonly Lazy<Dictionary<string, Font>> _all = new(Load);

    public static Font Default => _all.Value["Inter-Medium"];

    public static IReadOnlyCollection<string> Names => _all.Value.Keys;

    public static Font? Find(string name) => _all.Value.GetValueOrDefault(name);

    private static Dictionary<string, Font> Load()
    {
        var fonts = FontFiles.Read().ToDictionary(f => f.Key, f => new Font(f.Key, f.Value));
        var bold = fonts["Inter-Bold"];
        foreach (var font in fonts.Values) font.Bold = bold;
        return fonts;
    }
}
