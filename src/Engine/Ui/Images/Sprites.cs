namespace Korvex.Engine.Ui;

/// <summary>The drawings of the content by address, for text that names them.</summary>
public static class Sprites
{
    private static readonly Lazy<SvgSprite> _placeholder = new(static () => SvgSprite.Parse("Missing",
        """
        <svg xmlns="http://www.w3.org/2000/svg" width="24" height="24" viewBox="0 0 24 24" fill="none" stroke="#C8472D" stroke-width="2">
          <path d="M3 3h18v18H3zM3 3l18 18M21 3L3 21"/>
        </svg>
        """));

    private static readonly HostValue<Dictionary<string, SvgSprite>> _known = new(static () => []);

    /// <summary>Stands in for whatever is missing.</summary>
    public static SvgSprite Placeholder => _placeholder.Value;

    /// <summary>A placeholder when there is none of that name, which is logged once.</summary>
    public static SvgSprite Get(ReadOnlySpan<char> name)
    {
        var known = _known.Value;
        if (known.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var sprite) && !sprite.IsDestroyed) return sprite;
        var address = name.ToString();
        sprite = Load(address);
        if (sprite is null) EngineLog.Warning($"There is no drawing '{address}'; a placeholder stands in.");
        return known[address] = sprite ?? Placeholder;
    }

    private static SvgSprite? Load(string address)
    {
        var store = EngineHost.Current.AssetStore;
        foreach (var entry in store.Catalogue.Find(address))
            if (store.Load(entry, typeof(SvgSprite)) is SvgSprite sprite) return sprite;
        return null;
    }
}
