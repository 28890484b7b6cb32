using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Services;

/// <summary>The lifetimes of services: each scope is cleared when its area is left.</summary>
public static class VantorServiceScope
{
    public static ServiceScope Application { get; } = new(nameof(Application));

    public static ServiceScope Meta { get; } = new(nameof(Meta));

    /// <summary>The building area, and every other area that opens a scene to build in.</summary>
    public static ServiceScope Core { get; } = new(nameof(Core));

    public static ServiceScope TutorialFork { get; } = new(nameof(TutorialFork));

    public static ServiceScope ScenarioEditor { get; } = new(nameof(ScenarioEditor));

    public static ServiceScope SimpleScene { get; } = new(nameof(SimpleScene));

    public static ServiceScope GetServiceScope(VantorGameAreaType gameAreaType) => gameAreaType switch
    {
        VantorGameAreaType.Startup => Application,
        VantorGameAreaType.Meta => Meta,
        VantorGameAreaType.Core => Core,
        VantorGameAreaType.ScenarioEditor => ScenarioEditor,
        _ => throw new ArgumentOutOfRangeException(nameof(gameAreaType), gameAreaType, null),
    };
}
