using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario.Config;

/// <summary>The outlines for challenges that bring none.</summary>
public sealed class BuildableAreaGlobalConfig : DataAsset
{
    [Authored] private ChallengeAreaSettings _defaultAreaSettings = new();

    public ChallengeAreaSettings DefaultAreaSettings => _defaultAreaSettings;
}
