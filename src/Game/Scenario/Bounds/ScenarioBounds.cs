/*
 * Maps an AreaBoundsType to one of three authored spline areas and can rebuild the challenge area
 * from the buildable one. GetAreaBounds hands out the area object itself, so a caller that
 * initializes it changes the scene's area.
 */
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario;

/// <inheritdoc cref="IScenarioBounds"/>
public sealed class ScenarioBounds : Component, IScenarioBounds
{
    [Authored] private PolygonalSplineArea _buildAreaBounds = null!;
    [Authored] private PolygonalSplineArea _challengeAreaBounds = null!;
    [Authored] private PolygonalSplineArea _cameraBounds = null!;

    /// <summary>
    /// Matches single values; a combination of flags ends in the NotSupportedException.
    /// </summary>
    public PolygonalSplineArea GetAreaBounds(AreaBoundsType boundsType) => boundsType switch
    {
        AreaBoundsType.Camera => _cameraBounds,
        AreaBoundsType.BuildableArea => _buildAreaBounds,
        AreaBoundsType.ChallengeArea => _challengeAreaBounds,
        _ => throw new NotSupportedException(boundsType.ToString()),
    };

    /// <summary>Sets the challenge area to the buildable area padded by a distance.</summary>
    public void CalculateChallengeAreaBounds(float distance) =>
        _challengeAreaBounds.Initialize([_buildAreaBounds.CalculatePaddingPolygon(distance)]);
}
