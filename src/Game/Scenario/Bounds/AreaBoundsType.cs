namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>The areas of a scenario. Queries take a single value; sets combine them as flags.</summary>
[Flags]
public enum AreaBoundsType
{
    /// <summary>Where the building camera may look.</summary>
    Camera = 1,

    /// <summary>Where the player may build.</summary>
    BuildableArea = 2,

    /// <summary>The region that the editor saves into the challenge layer.</summary>
    ChallengeArea = 4,
}
