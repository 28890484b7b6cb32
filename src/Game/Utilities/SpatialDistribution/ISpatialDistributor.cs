using Korvex.Vantor.Utilities.RandomProvider;

namespace Korvex.Vantor.Utilities.SpatialDistribution;

/// <summary>Scatters points evenly. The list is reused and valid until the next call.</summary>
public interface ISpatialDistributor
{
    IReadOnlyList<Vector2> SampleCircle(
        Vector2 center, float radius, float minimumDistance, IRandomProvider randomProvider, int pointsPerIteration);

    IReadOnlyList<Vector2> SampleRectangle(
        Vector2 topLeft, Vector2 lowerRight, float minimumDistance, IRandomProvider randomProvider, int pointsPerIteration);
}
