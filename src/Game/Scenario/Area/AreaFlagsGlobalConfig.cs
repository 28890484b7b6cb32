using Korvex.Engine;
using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Scenario.Config;

/// <summary>How finely the buildable area is divided.</summary>
public sealed class AreaFlagsGlobalConfig : DataAsset
{
    [Authored] private float _areaFlagsMapResolution = 2f;

    /// <summary>World units along the side of a cell: lower is more exact and costs memory and time.</summary>
    public float AreaFlagsMapResolution => _areaFlagsMapResolution;
}
