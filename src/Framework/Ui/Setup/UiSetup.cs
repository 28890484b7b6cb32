using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Input;

namespace Korvex.Quendel.UI.UiSystem;

/// <summary>
/// Describes every screen of the game: what its elements are, where they come from and when each is visible. Read from JSON
/// once at start-up (<see cref="UiSetupReader"/>) and never changed.
/// </summary>
public sealed class UiSetup
{
    public Dictionary<Type, UiElementDefinition> Elements { get; set; } = [];

    public Dictionary<Type, UiStateDefinition> States { get; set; } = [];

    /// <summary>By the area's name.</summary>
    public Dictionary<string, GameAreaDefinition> GameAreas { get; set; } = [];

    /// <summary>Plane distance between two stacked elements.</summary>
    public float PlaneDistanceIncrement { get; set; } = 1;

    /// <summary>Additional increments between two states.</summary>
    public int PlaneDistanceBetweenStates { get; set; } = 5;

    public string LayerNamePrefix { get; set; } = "UiLayer_";

    public int LayerCount { get; set; } = 10;

    /// <summary>For authoring tools.</summary>
    public string? CustomTestScenePath { get; set; }

    /// <summary>For authoring tools.</summary>
    public string? CustomTemplatesScenePath { get; set; }

    public IInputLockStrategyConfig InputLockStrategyConfig { get; set; } = new InputLockGraphicsRaycasterConfig();
}
