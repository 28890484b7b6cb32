namespace Korvex.Engine.Ui;

/// <summary>Looks up SVG sprites by address, for sprite tags in text.</summary>
public static class Sprites
{
    private static readonly Lazy<SvgSprite> _placeholder = new(static () => SvgSprite.Parse("Missing",
        """
        <svg xmlns="http://www.w3.org/2000/svg" width="24" height="24" viewBox="0 0 24 24" fill="none" stroke="#C8472D" stroke-width="2">
          <path d="M3 3h18v18H3zM3 3l18 18M21 3L3 21"/>
        </svg>
        """));

    private static readonly HostValue<Dictionary<string, SvgSprite>> _cache = new(static () => []);

    /// <summary>Shown in place of a missing sprite.</summary>
    public static SvgSprite Placeholder => _placeholder.Value;

    /// <summary>Returns the placeholder and logs a warning once if there is no such sprite.</summary>
    public static SvgSprite Get(ReadOnlySpan<char> name)
    {
        var cache = _cache.Value;
        if (cache.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var sprite) && !sprite.IsDestroyed) return sprite;
        var address = name.ToString();
        sprite = Load(address);
        if (sprite is null) EngineLog.Warning($"There is no sprite '{address}'; using a placeholder.");
        return cache[address] = sprite ?? Placeholder;
    }

    private static SvgSprite? Load(string address)
    {
        var store = EngineHost.Current.AssetStore;
        foreach (var entry in store.Catalogue.Find(address))
            if (store.Load(entry, typeof(SvgSprite)) is SvgSprite sprite) return sprite;
        return null;
    }
}
