using Korvex.Engine.Graphics;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>The areas of a scenario. A question is about one of them; sets of them are combined.</summary>
[Flags]
public enum AreaBoundsType
{
    /// <summary>Where the building camera may look.</summary>
    Camera = 1,

    /// <summary>Where the player may build.</summary>
    BuildableArea = 2,

    /// <summary>The part of the map that belongs to the challenge; for the makers.</summary>
    ChallengeArea = 4,
}
