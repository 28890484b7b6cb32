/*
 * Holds the authored outlines that AreaBoundsCreator falls back to, area by area, when a
 * challenge's own are null or empty.
 */
using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario.Config;

/// <summary>Default outlines for challenges that define none.</summary>
public sealed class BuildableAreaGlobalConfig : DataAsset
{
    [Authored] private ChallengeAreaSettings _defaultAreaSettings = new();

    public ChallengeAreaSettings DefaultAreaSettings => _defaultAreaSettings;
}
