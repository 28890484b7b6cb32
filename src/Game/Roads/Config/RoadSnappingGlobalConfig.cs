using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Structures.Snapping.Config;

/// <summary>How a road that is being drawn snaps to built roads. Distances are in metres.</summary>
public sealed class RoadSnappingGlobalConfig : DataAsset
{
    [Authored] private float _snappingRange = 10;
    [Authored] private float _snappingMinRoadRange = 30;
    [Authored] private float _roadGraceSnappingRange = 100;

    public float SnappingRange => _snappingRange;

    public float SnappingMinRoadRange => _snappingMinRoadRange;

    public float RoadGraceSnappingRange => _roadGraceSnappingRange;
}
