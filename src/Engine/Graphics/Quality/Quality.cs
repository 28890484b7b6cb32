namespace Korvex.Engine.Graphics;

/// <summary>The four quality levels, 0 to 3. Switching is cheap, because each level's GPU resources are kept.</summary>
public static class Quality
{
    public const int VeryLow = 0;
    public const int Low = 1;
    public const int Mid = 2;
    public const int High = 3;

    private static readonly HostValue<int> _level = new(static () => High);
    private static readonly HostValue<int> _highest = new(static () => High);

    public static IReadOnlyList<QualityPreset> Presets { get; } =
    [
        new("VeryLow") { HasPostAntialiasing = true, DetailFactor = 2, SceneryDistance = 700 },
        new("Low")
        {
            ShadowSize = 2048, BlockerSearchTaps = 4, ShadowTaps = 8, OcclusionTaps = 8, OcclusionBlur = 2, HasPostAntialiasing = true,
            DetailFactor = 1.4f, SceneryDistance = 1200,
        },
        new("Mid")
        {
            Scale = 1.5f, ShadowSize = 2048, BlockerSearchTaps = 7, ShadowTaps = 11, OcclusionTaps = 12, OcclusionBlur = 4, HasBloom = true,
            HasDynamicShadows = true, DetailFactor = 1.2f,
        },
        new("High")
        {
            Scale = 2, ShadowSize = 4096, BlockerSearchTaps = 14, ShadowTaps = 26, OcclusionTaps = 22, OcclusionBlur = 5,
            DistanceBlurTaps = 30, HasBloom = true, HasDynamicShadows = true,
        },
    ];

    public static int Level => _level.Value;

    public static QualityPreset Current => Presets[_level.Value];

    /// <summary>Takes effect from the next frame. The level is clamped to those that the graphics driver can draw.</summary>
    public static void Set(int level) => _level.Value = Math.Clamp(level, 0, _highest.Value);

    /// <summary>Excludes the levels above this one until the program ends. For drivers that refuse their shaders.</summary>
    public static void LimitTo(int highest)
    {
        _highest.Value = highest;
        Set(Level);
    }

    /// <summary>Sets a level until the result is disposed.</summary>
    public static Override Use(int level)
    {
        var previous = new Override(Level);
        Set(level);
        return previous;
    }

    /// <summary>Restores the level that <see cref="Use"/> has replaced.</summary>
    public readonly ref struct Override(int previous)
    {
        public void Dispose() => Set(previous);
    }
}
