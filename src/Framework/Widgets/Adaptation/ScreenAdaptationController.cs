/*
 * Sorts the display into classes by its aspect ratio and safe area, and triggers the strategies
 * authored for the classes that match. The controller notes the safe area on creation, applies the
 * strategies on start, and applies them again from its update when the area differs. The static
 * size and area are read from the device at each access, and the layout actions use them too.
 */
using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.UI.Utilities.ScreenAdaptationManagement;

/// <summary>The classes of display that a layout can adapt to. A display nearest to 16:9 is in neither aspect class.</summary>
public enum ScreenSpecification
{
    FourToThree = 0,
    TwoToOneOrWider = 1,
    HasSafeArea = 2,
    HasSafeAreaIPhone = 3,
}

/// <summary>A snapshot of the display's shape.</summary>
public sealed class ScreenAdaptationRecognizer
{
    public ScreenAdaptationRecognizer()
    {
        // Dividing the longer side by the shorter makes 1920x1080 and 1080x1920 both give about
        // 1.78.
        AspectRatio = MathF.Max(ScreenSize.X, ScreenSize.Y) / MathF.Min(ScreenSize.X, ScreenSize.Y);
        // Sizes are cut to whole pixels first, so 1080 against 1080.4 counts as equal.
        HasSafeArea = (int)ScreenSize.Y != (int)SafeArea.Height || (int)ScreenSize.X != (int)SafeArea.Width;
    }

    /// <summary>At least 1, in portrait and landscape alike.</summary>
    public float AspectRatio { get; }

    public bool HasSafeArea { get; }

    internal static Vector2 ScreenSize => Machine.Device.ScreenSize;

    /// <summary>
    /// A device that reports no safe area gets the whole screen, which makes HasSafeArea false.
    /// </summary>
    internal static Rect SafeArea => Machine.Device.SafeArea ?? Rect.FromMinMax(Vector2.Zero, ScreenSize);
}

/// <summary>Runs the authored layout actions that match the display: when it starts, and whenever the safe area changes.</summary>
public sealed class ScreenAdaptationController : Component
{
    public const float FOUR_TO_THREE = 4f / 3;
    public const float SIXTEEN_TO_NINE = 16f / 9;
    public const float TWO_TO_ONE = 2;

    [Authored] private List<AdaptationStrategy> _adaptationStrategies = [];
    private ScreenAdaptationRecognizer? _adaptationRecognizer;
    private Rect _lastSafeArea;

    public List<AdaptationStrategy> AdaptationStrategies => _adaptationStrategies;

    public void ApplyScreenAdaptation()
    {
        _adaptationRecognizer ??= new ScreenAdaptationRecognizer();
        // Classes can overlap: a wide phone with a notch matches an aspect class and a safe area
        // class. Both strategies then run in list order, and the later one wins where they set the
        // same property.
        foreach (var strategy in _adaptationStrategies)
            if (Matches(strategy.ScreenSpecification, _adaptationRecognizer))
                strategy.Trigger();
    }

    protected override void OnCreated() => _lastSafeArea = ScreenAdaptationRecognizer.SafeArea;

    protected override void OnStarted() => ApplyScreenAdaptation();

    protected override void OnUpdate()
    {
        if (Change(ref _lastSafeArea, ScreenAdaptationRecognizer.SafeArea)) ApplyScreenAdaptation();
    }

    private static bool Matches(ScreenSpecification specification, ScreenAdaptationRecognizer screen)
    {
        var isIPhone = Machine.Device.Platform == "ios";
        // The distance to 16:9 is the yardstick for both aspect classes, which puts the limits
        // midway, at about 1.56 and 1.89. For example, 2340x1080 is 2.17, 0.17 from 2:1 but 0.39
        // from 16:9, so it is wide; 16:10 is 1.6 and falls in neither class.
        var toStandard = MathF.Abs(screen.AspectRatio - SIXTEEN_TO_NINE);
        return specification switch
        {
            ScreenSpecification.FourToThree => MathF.Abs(screen.AspectRatio - FOUR_TO_THREE) <= toStandard,
            ScreenSpecification.TwoToOneOrWider => MathF.Abs(screen.AspectRatio - TWO_TO_ONE) <= toStandard,
            ScreenSpecification.HasSafeArea => screen.HasSafeArea && !isIPhone,
            ScreenSpecification.HasSafeAreaIPhone => screen.HasSafeArea && isIPhone,
            _ => true,
        };
    }
}
