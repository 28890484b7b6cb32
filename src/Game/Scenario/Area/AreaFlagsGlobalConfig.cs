using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Scenario.Config;

/// <summary>The resolution of the buildable area's grid.</summary>
public sealed class AreaFlagsGlobalConfig : DataAsset
{
    [Authored] private float _areaFlagsMapResolution = 2f;

    /// <summary>Cell size in world units: smaller is more precise but costs memory and time.</summary>
    public float AreaFlagsMapResolution => _areaFlagsMapResolution;
}
